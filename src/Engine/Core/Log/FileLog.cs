namespace Korvex.Engine;

/// <summary>
/// Writes every line to a file, and errors to a terminal too. The file of the previous run, or a full one, is kept beside it with
/// the extension ".old". Thread-safe; a file that cannot be written never stops the game.
/// </summary>
public sealed class FileLog(string path, TextWriter errors, long maxBytes = 8 << 20) : IEngineLog, IDisposable
{
    private readonly Lock _gate = new();
    private StreamWriter? _file;
    private bool _isClosed;

    public void Write(LogKind kind, string message)
    {
        var line = kind == LogKind.Log ? message : $"[{kind}] {message}";
        lock (_gate)
        {
            if (kind is LogKind.Error or LogKind.Exception) errors.WriteLine(line);
            if (_isClosed) return;
            try
            {
                if (_file is null || _file.BaseStream.Position > maxBytes) _file = StartFile();
                _file.WriteLine(line);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                _isClosed = true;
                _file = null;
                errors.WriteLine($"The log cannot be written: {exception.Message}");
            }
        }
    }

    public void Dispose()
    {
        lock (_gate)
        {
            _isClosed = true;
            _file?.Dispose();
        }
    }

    private StreamWriter StartFile()
    {
        _file?.Dispose();
        if (File.Exists(path)) File.Move(path, path + ".old", overwrite: true);

        // Flushed line by line, so that the log of a crashed run is complete.
        return new StreamWriter(new FileStream(path, FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0)) { AutoFlush = true };
    }
}
