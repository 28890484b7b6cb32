namespace Korvex.LocalServices.Http;

/// <summary>One backend endpoint: its method, its path template and its handler.</summary>
/// <param name="Template">Relative to the backend's address, with placeholders in braces.</param>
/// <param name="Handler">Returns the response message, or null for an empty body. Runs in one transaction.</param>
internal sealed record Route(string Method, string Template, Func<Call, object?> Handler) : IEndpoint
{
    public const int DefaultMaxBodyBytes = 64 << 10;

    /// <summary>True if no session is required.</summary>
    public bool AllowAnonymous { get; init; }

    /// <summary>True if it is rejected outside developer mode.</summary>
    public bool DeveloperOnly { get; init; }

    /// <summary>True if the handler needs a write transaction. Read-only routes run concurrently.</summary>
    public bool Writes { get; init; }

    public int MaxBodyBytes { get; init; } = DefaultMaxBodyBytes;

    /// <summary>Runs in a read transaction and returns the handler that takes the place of <see cref="Handler"/>.</summary>
    public Func<Call, Func<Call, object?>>? Prepare { get; private init; }

    /// <summary>A writing route whose slow part, such as hashing a password, runs first and without blocking other writers.</summary>
    public static Route Prepared<T>(string method, string template, Func<Call, T> prepare, Func<Call, T, object?> handler) =>
        new(method, template, call => handler(call, prepare(call)))
        {
            Writes = true,
            Prepare = reading =>
            {
                var prepared = prepare(reading);
                return writing => handler(writing, prepared);
            },
        };
}

/// <summary>The requests that one feature answers. <see cref="LocalServicesHost"/> lists every implementation.</summary>
internal interface IRoutes
{
    IEnumerable<Route> Routes { get; }
}
