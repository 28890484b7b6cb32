namespace Korvex.Library.Metrics;

/// <summary>Where metrics go and how they are batched.</summary>
/// <param name="DbEndpointSubdomain">The first label of the host name.</param>
/// <param name="DbEndpointDomain">The rest of the host name; empty for a name with one label.</param>
/// <param name="SharedKey">Signs the bearer token.</param>
/// <param name="MaxBatchSize">The line limit per batch; reaching it flushes immediately.</param>
/// <param name="MaxGatherTimeInMs">The interval between batches that are not full.</param>
public sealed record InfluxDBConfigurationData(
    string DbEndpointSubdomain, string DbEndpointDomain, int DbPort, string Database, string SharedKey, int MaxBatchSize,
    int MaxGatherTimeInMs, string TimePrecision)
{
    /// <summary>Required for every host but this machine.</summary>
    public bool UsesHttps { get; init; }

    public string Host => DbEndpointDomain.Length == 0 ? DbEndpointSubdomain : $"{DbEndpointSubdomain}.{DbEndpointDomain}";

    /// <summary>Leaves out the key.</summary>
    public override string ToString() => $"{Host}:{DbPort}/{Database}";
}
