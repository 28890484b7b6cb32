using Korvex.LocalServices.Store;

namespace Korvex.LocalServices.Publisher.Storage;

/// <summary>Limits what one player stores, over all features and namespaces.</summary>
internal sealed class Quota(IReadOnlyList<IPublisherFeature> features)
{
    public const long MaxPlayerBytes = 256 << 20;

    public bool IsExceeded(Connection database, long account) => features.Sum(feature => feature.StoredBytes(database, account)) > MaxPlayerBytes;

    /// <summary>Call it after the change, which the exception rolls back.</summary>
    public void Enforce(PublisherCall call)
    {
        if (IsExceeded(call.Database, call.Account)) throw PublisherException.TooLarge($"A player stores at most {MaxPlayerBytes >> 20} MB");
    }
}
