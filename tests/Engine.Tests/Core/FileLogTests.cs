namespace Korvex.Engine.Tests.Core;

public sealed class FileLogTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("log-");
    private readonly StringWriter _terminal = new() { NewLine = "|" };

    private string LogPath => Path.Combine(_folder.FullName, "game.log");

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public void Only_errors_reach_the_terminal_and_the_previous_run_is_kept()
    {
        File.WriteAllText(LogPath, "yesterday");
        using (var log = new FileLog(LogPath, _terminal))
        {
            log.Write(LogKind.Log, "started");
            log.Write(LogKind.Warning, "odd");
            log.Write(LogKind.Error, "broken");
        }

        Assert.Equal("[Error] broken|", _terminal.ToString());
        Assert.Equal(["started", "[Warning] odd", "[Error] broken"], File.ReadAllLines(LogPath));
        Assert.Equal("yesterday", File.ReadAllText(LogPath + ".old"));
    }

    [Fact]
    public void A_flood_of_lines_does_not_fill_the_disk()
    {
        using (var log = new FileLog(LogPath, _terminal, maxBytes: 100))
        {
            for (var i = 0; i < 1000; i++) log.Write(LogKind.Log, $"line {i}");
        }

        Assert.InRange(_folder.GetFiles().Sum(static file => file.Length), 100, 250);
        Assert.Equal("line 999", File.ReadLines(LogPath).Last());
    }

    [Fact]
    public void An_unwritable_file_is_reported_once_and_errors_still_show()
    {
        Directory.CreateDirectory(LogPath);
        using var log = new FileLog(LogPath, _terminal);

        log.Write(LogKind.Log, "started");
        log.Write(LogKind.Error, "broken");

        Assert.Matches(@"^The log cannot be written: [^|]*\|\[Error\] broken\|$", _terminal.ToString());
    }
}
