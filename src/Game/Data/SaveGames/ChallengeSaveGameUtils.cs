using Korvex.Engine;
using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.Data;

/// <summary>Removes the saves of an account that is reset.</summary>
public static class ChallengeSaveGameUtils
{
    public static void WipeSaves()
    {
        var folder = EngineHost.Current.Services.Folders.InPersistent(ProjectPaths.ChallengeSaveFolderPath);
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }
}
