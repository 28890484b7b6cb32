using System.Globalization;
using System.Text;
using Korvex.LocalServices.Store;

namespace Korvex.LocalServices.Http;

/// <summary>
/// A text log with one line per request and per internal error. It never contains tokens, bodies or secrets.
/// </summary>
internal sealed class RequestLog : IDisposable
{
    private const long MaxFileBytes = 5 << 20;

    private readonly TimeProvider _clock;
    private readonly FileStream _file;
    private readonly Lock _lock = new();

    public RequestLog(string file, TimeProvider clock)
    {
        _clock = clock;
        if (File.Exists(file) && new FileInfo(file).Length > MaxFileBytes)
            File.Move(file, file + ".old", overwrite: true);
        _file = UserOnly.Append(file);
    }

    public void Request(string method, string path, string? player, int status, int? errorCode, double milliseconds) =>
        Write(string.Create(
            CultureInfo.InvariantCulture, $"{method} {path} {player ?? "-"} {status} {(object?)errorCode ?? "-"} {milliseconds:F1} ms"));

    public void Info(string text) => Write($"INFO {text}");

    public void Error(string text) => Write($"ERROR {text}");

    public void Dispose()
    {
        lock (_lock)
            _file.Dispose();
    }

    private void Write(string line)
    {
        var bytes = Encoding.UTF8.GetBytes(string.Create(CultureInfo.InvariantCulture, $"{_clock.GetUtcNow():yyyy-MM-dd HH:mm:ss.fff} {line}\n"));
        lock (_lock)
        {
            try
            {
                _file.Write(bytes);
            }
            catch (IOException)
            {
                // On a full disk the line is lost, but the request still succeeds.
            }
        }
    }
}
