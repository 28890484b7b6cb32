namespace Korvex.Vantor.System;

/// <summary>
/// Addresses and keys of the external services ("parties"), from the settings file or else from the local services. A party that
/// is null is switched off.
/// </summary>
public sealed record ServiceSettings
{
    /// <summary>Base address of the game's backend, ending in "/".</summary>
    public string? BackendAddress { get; init; }

    public PublisherSettings? Publisher { get; init; }

    public StoreSettings? Store { get; init; }

    public MetricsSettings? Metrics { get; init; }

    public AttributionSettings? Attribution { get; init; }

    public SupportSettings? Support { get; init; }

    /// <summary>True when the program's own backend cannot start, as with data of a newer version.</summary>
    public bool HasLocalBackendFailed { get; init; }

    /// <summary>Builds the parties whose values are complete.</summary>
    /// <param name="values">Values by "party.key", as in "store.address".</param>
    public static ServiceSettings From(IReadOnlyDictionary<string, string> values)
    {
        return new ServiceSettings
        {
            BackendAddress = Party("backend") is [var backend] ? backend : null,
            Publisher = Party("publisher") is [var api, var telemetry, var salt] ? new(api, telemetry, salt) : null,
            Store = Party("store") is [var store, var publicKey] ? new(store, publicKey) : null,
            Metrics = Party("metrics") is [var metrics, var sharedKey] ? new(new Uri(metrics), sharedKey) : null,
            Attribution = Party("attribution") is [var app, var purchase] ? new(app, purchase) : null,
            Support = Party("support") is [var apiKey, var domain, var appId] ? new(apiKey, domain, appId) : null,
        };

        string[] Party(string party) =>
            [.. Keys[party].Select(key => values.GetValueOrDefault($"{party}.{key}")).OfType<string>()];
    }

    /// <summary>The keys of each party, in the order of its record's parameters.</summary>
    internal static IReadOnlyDictionary<string, string[]> Keys { get; } = new Dictionary<string, string[]>
    {
        ["backend"] = ["address"],
        ["publisher"] = ["address", "telemetryAddress", "passwordSalt"],
        ["store"] = ["address", "publicKey"],
        ["metrics"] = ["address", "sharedKey"],
        ["attribution"] = ["appToken", "purchaseEventToken"],
        ["support"] = ["apiKey", "domain", "appId"],
    };
}

// The records below hold secrets, so their ToString omits the members.

/// <summary>The publisher's platform. Both addresses end in "/".</summary>
public sealed record PublisherSettings(string Address, string TelemetryAddress, string PasswordSalt)
{
    public override string ToString() => Address;
}

/// <summary>The store that sells paid offers.</summary>
/// <param name="Address">Ends in "/".</param>
/// <param name="PublicKey">The Base64 text of the RSA key that verifies its receipts.</param>
public sealed record StoreSettings(string Address, string PublicKey);

/// <summary>The metrics database: its scheme, host and port, and the key that signs the bearer token.</summary>
public sealed record MetricsSettings(Uri Address, string SharedKey)
{
    public override string ToString() => Address.ToString();
}

/// <summary>The tokens of the attribution service.</summary>
public sealed record AttributionSettings(string AppToken, string PurchaseEventToken)
{
    public override string ToString() => nameof(AttributionSettings);
}

/// <summary>The account at the customer-support service.</summary>
public sealed record SupportSettings(string ApiKey, string Domain, string AppId)
{
    public override string ToString() => Domain;
}
