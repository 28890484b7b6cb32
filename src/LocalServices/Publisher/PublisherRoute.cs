using Korvex.LocalServices.Http;
using Korvex.LocalServices.Store;

namespace Korvex.LocalServices.Publisher;

/// <summary>One endpoint of the publisher platform.</summary>
/// <param name="Template">Relative to the platform's address, with placeholders in braces.</param>
/// <param name="Handler">
/// Runs in one transaction. Returns an object whose members are added to the response envelope, null for the bare envelope, or a
/// <see cref="PublisherResponse"/> to send as it is.
/// </param>
internal sealed record PublisherRoute(string Method, string Template, Func<PublisherCall, object?> Handler) : IEndpoint
{
    /// <summary>True if no session is required.</summary>
    public bool AllowAnonymous { get; init; }

    /// <summary>True if the handler needs a write transaction.</summary>
    public bool Writes { get; init; } = Method != "GET";

    public int MaxBodyBytes { get; init; } = Route.DefaultMaxBodyBytes;

    /// <summary>True if the body is streamed to <see cref="PublisherCall.File"/>, which the handler must store in a row.</summary>
    public bool ReceivesFile { get; init; }

    /// <summary>True if the request is rejected when it leaves the player above the storage quota.</summary>
    public bool UsesQuota
    {
        get => field || ReceivesFile;
        init;
    }

    /// <summary>Runs in a read transaction and returns the handler that takes the place of <see cref="Handler"/>.</summary>
    public Func<PublisherCall, Func<PublisherCall, object?>>? Prepare { get; private init; }

    /// <summary>A route whose slow part, such as hashing a password, runs first and without blocking other writers.</summary>
    public static PublisherRoute Prepared<T>(string method, string template, Func<PublisherCall, T> prepare, Func<PublisherCall, T, object?> handler) =>
        new(method, template, call => handler(call, prepare(call)))
        {
            Prepare = reading =>
            {
                var prepared = prepare(reading);
                return writing => handler(writing, prepared);
            },
        };
}

/// <summary>One feature of the publisher platform. Its tables reference publisher_accounts with ON DELETE CASCADE.</summary>
internal interface IPublisherFeature
{
    IEnumerable<PublisherRoute> Routes { get; }

    /// <summary>Moves the feature's rows to the target of an account merge. The source account is deleted afterwards.</summary>
    /// <returns>False on a conflict, which fails the merge and undoes every feature's changes.</returns>
    bool Merge(Connection database, long source, long target) => true;

    /// <summary>The size of the account's data that counts toward its storage quota.</summary>
    long StoredBytes(Connection database, long account) => 0;
}
