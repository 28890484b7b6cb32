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

    /// <summary>Slow work that need not hold up other writers. What it gives waits in <see cref="Call.Prepared"/>.</summary>
    public Func<Call, object?>? Prepare { get; init; }
}

/// <summary>The operations of one domain.</summary>
internal interface IRoutes
{
    IEnumerable<Route> Routes { get; }
}
