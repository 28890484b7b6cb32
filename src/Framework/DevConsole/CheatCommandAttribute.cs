namespace Korvex.Quendel.DevCon;

/// <summary>Makes a method a command of the developer console.</summary>
/// <param name="name">The command name; case-insensitive.</param>
/// <param name="description">One line of help.</param>
/// <param name="cheatCategory">The button panel's category; empty keeps the command out of the panel.</param>
/// <param name="activeArea">The area in which the panel shows the command.</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class CheatCommandAttribute(string name, string description, string cheatCategory, GameArea activeArea)
    : Attribute
{
    public string Name => name;

    public string Description => description;

    public string CheatCategory => cheatCategory;

    public GameArea ActiveArea => activeArea;
}
