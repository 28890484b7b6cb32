namespace Korvex.Testing.Game;

/// <summary>
/// The balancing data that the first server of this process has parsed, for the later ones. It is removed when the process ends.
/// </summary>
public static class BalancingCacheFolder
{
    private static readonly Lazy<string> _path = new(static () =>
    {
        var folder = Directory.CreateTempSubdirectory("balancing-");
        AppDomain.CurrentDomain.ProcessExit += (_, _) => folder.Delete(true);
        return folder.FullName;
    });

    public static string Path => _path.Value;
}
