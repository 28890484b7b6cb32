using System.Reflection;

namespace Korvex.Quendel.DevCon;

/// <summary>Finds the methods marked with <see cref="CheatCommandAttribute"/>.</summary>
public sealed class CheatScanner
{
    private const BindingFlags OwnMethods =
        BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance;

    /// <summary>Builds a new catalogue; throws on a duplicate name.</summary>
    public CheatRegistration Scan(IEnumerable<Type> types)
    {
        var registration = new CheatRegistration();
        foreach (var command in FindCommands(types)) registration.RegisterCommand(command);
        return registration;
    }

    /// <summary>Skips names that the catalogue already has, so the game cannot replace a command of the console.</summary>
    public void AddToCheatConsole(CheatRegistration cheatRegistration, IEnumerable<Type> types)
    {
        foreach (var command in FindCommands(types))
            if (!cheatRegistration.HasCommand(command.Name))
                cheatRegistration.RegisterCommand(command);
    }

    private static IEnumerable<MethodCommandRegistration> FindCommands(IEnumerable<Type> types)
    {
        var converter = new CheatValueConverter();
        foreach (var method in types.SelectMany(static type => type.GetMethods(OwnMethods)))
            if (method.GetCustomAttribute<CheatCommandAttribute>(inherit: false) is { } attribute)
                yield return new MethodCommandRegistration(method, attribute, converter);
    }
}
