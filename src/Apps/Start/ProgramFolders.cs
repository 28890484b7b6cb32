using Korvex.Engine;

namespace Vantor;

/// <summary>Where this program finds its content and keeps the player's data.</summary>
internal static class ProgramFolders
{
    /// <summary>The release build ships its own content folder; the other builds use the one in the repository.</summary>
    public static DataFolders Find(BuildFlavour flavour)
    {
        // Not created here: an error has to reach the player, who may have started the game with a click.
        var user = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return new DataFolders(
            Path.Combine(user, "Vantor", flavour.ToString()), DataFolders.FindContent(onlyBeside: flavour == BuildFlavour.Release));
    }
}
