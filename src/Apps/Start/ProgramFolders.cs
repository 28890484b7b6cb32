using Korvex.Engine;

namespace Vantor;

/// <summary>Where this program finds its content and keeps the player's data.</summary>
internal static class ProgramFolders
{
    public static DataFolders Find(BuildFlavour flavour)
    {
        var user = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        return new DataFolders(Path.Combine(user, "Vantor", flavour.ToString()), FindContent(flavour));
    }

    /// <summary>The release program has its own copy beside it; the others work on the checkout's folder.</summary>
    private static string FindContent(BuildFlavour flavour)
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at is not null; at = at.Parent)
        {
            var content = Path.Combine(at.FullName, "content");
            if (File.Exists(Path.Combine(content, "project.yaml"))) return content;
            if (flavour == BuildFlavour.Release) break;
        }

        throw new DirectoryNotFoundException($"There is no content folder {(flavour == BuildFlavour.Release ? "beside" : "above")} the program.");
    }
}
