using Korvex.Vantor.Utilities.Constants;

namespace Korvex.Vantor.Data;

/// <summary>Removes the saves of an account that is reset.</summary>
public static class ChallengeSaveGameUtils
{
    private static readonly HostValue<int> _resetCount = new(static () => 0);

    /// <summary>Counts account resets, so that an open design can detect one.</summary>
    internal static int ResetCount => _resetCount.Value;

    public static void WipeSaves()
    {
        _resetCount.Value++;
        var folder = Machine.Folders.InPersistent(ProjectPaths.ChallengeSaveFolderPath);
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    }
}
