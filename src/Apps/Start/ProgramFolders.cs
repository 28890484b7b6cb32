using Korvex.Engine;

namespace Vantor;

/// <summary>Where this program finds its content and keeps the player's data.</summary>
internal static class ProgramFolders
{
    /// <summary>The release build ships its own content folder; the other builds use the one in the repository.</summary>
    public static DataFolders Find(BuildFlavour flavour)
    {
        var user = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        return new DataFolders(
            Path.Combine(user, "Vantor", flavour.ToString()), DataFolders.FindContent(onlyBeside: flavour == BuildFlavour.Release));
    }
}
