using Korvex.LocalServices.Http;
using Korvex.LocalServices.Players;

namespace Korvex.LocalServices;

/// <summary>Start-up options of the local services.</summary>
/// <param name="DataFolder">Holds the database and the request log; created if missing.</param>
/// <param name="ContentFolder">The authored content, with the folder "balancing" in it.</param>
/// <param name="DeveloperMode">Enables the developer routes. A constant of the program, never a user setting.</param>
/// <param name="Clock">The time source for all rules.</param>
public sealed record LocalServicesOptions(string DataFolder, string ContentFolder, bool DeveloperMode, TimeProvider Clock)
{
    public const int StandardMetricsPort = 8086;

    /// <summary>The port of the metrics endpoint: 0 for any free one, null for no endpoint.</summary>
    public int? MetricsPort { get; init; }

    /// <summary>The folder that the privacy notice names as holding all of the player's data. Null means <see cref="DataFolder"/>.</summary>
    public string? GameDataFolder { get; init; }

    /// <summary>Holds the parsed balancing data, which speeds up the next start. Null means a subfolder of <see cref="DataFolder"/>.</summary>
    public string? CacheFolder { get; init; }

    /// <summary>How often the password of a new account is hashed. Tests, whose passwords protect nothing, save the time.</summary>
    public int PasswordIterations { get; init; } = Secret.StandardIterations;

    /// <summary>Called with each request and its response, on the thread that handled it.</summary>
    public Action<Exchange>? Observer { get; init; }

    /// <summary>The test store's private key in PKCS#8 format, in place of the one in the data folder.</summary>
    public byte[]? StoreSigningKey { get; init; }
}
