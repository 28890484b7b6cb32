using Nimbral.Common.Exceptions;

namespace Korvex.LocalServices.Http;

/// <summary>
/// Fault injection for tests. Each fault applies once, to the next request with the given method and path prefix.
/// The backend's paths are relative to its address ("user"); the publisher platform's begin with "publisher/".
/// </summary>
public sealed class Faults
{
    private readonly List<Fault> _pending = [];

    /// <summary>True while a fault still waits for its request.</summary>
    public bool IsArmed
    {
        get
        {
            lock (_pending) return _pending.Count > 0;
        }
    }

    /// <summary>Drops the faults that have not been triggered.</summary>
    public void Clear()
    {
        lock (_pending)
            _pending.Clear();
    }

    /// <summary>Responds with the error without running the handler: at once, or when the task completes.</summary>
    public void Refuse(string method, string path, NimbralException error, Task? until = null) => Add(new Fault(method, path, error, until, false));

    /// <summary>Runs the handler at once but delays the response until the task completes.</summary>
    public void Delay(string method, string path, Task until) => Add(new Fault(method, path, null, until, false));

    /// <summary>Runs the handler and then aborts the connection instead of responding.</summary>
    public void Cut(string method, string path) => Add(new Fault(method, path, null, null, true));

    internal Fault? Take(string method, string path)
    {
        lock (_pending)
        {
            var index = _pending.FindIndex(fault => fault.Method == method && path.StartsWith(fault.Path, StringComparison.Ordinal));
            if (index < 0) return null;

            var fault = _pending[index];
            _pending.RemoveAt(index);
            return fault;
        }
    }

    private void Add(Fault fault)
    {
        lock (_pending)
            _pending.Add(fault);
    }

    internal sealed record Fault(string Method, string Path, NimbralException? Error, Task? Until, bool AbortsConnection);
}
