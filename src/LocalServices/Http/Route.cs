namespace Korvex.LocalServices.Http;

/// <summary>One operation of the backend: where it is reached, and what it does.</summary>
/// <param name="Template">Relative to the backend's address, with placeholders in braces.</param>
/// <param name="Answer">Gives the answer's record, or null for an empty body. Its changes count together or not at all.</param>
internal sealed record Route(string Method, string Template, Func<Call, object?> Answer)
{
    public const int UsualBody = 64 << 10;

    /// <summary>Whether it is answered without a session.</summary>
    public bool IsOpen { get; init; }

    /// <summary>Whether it is refused outside developer mode.</summary>
    public bool IsForDevelopers { get; init; }

    /// <summary>Whether the operation changes anything; the others run side by side.</summary>
    public bool Writes { get; init; }

    public int LongestBody { get; init; } = UsualBody;

    /// <summary>Runs in a read transaction and returns the handler that takes the place of <see cref="Answer"/>.</summary>
    public Func<Call, Func<Call, object?>>? Prepare { get; private init; }

    /// <summary>A writing route whose slow part, such as hashing a password, runs first and without blocking other writers.</summary>
    public static Route Prepared<T>(string method, string template, Func<Call, T> prepare, Func<Call, T, object?> answer) =>
        new(method, template, call => answer(call, prepare(call)))
        {
            Writes = true,
            Prepare = reading =>
            {
                var prepared = prepare(reading);
                return writing => answer(writing, prepared);
            },
        };
}

/// <summary>The operations of one domain.</summary>
internal interface IRoutes
{
    IEnumerable<Route> Routes { get; }
}
