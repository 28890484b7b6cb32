using ZRQ.Network;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>The deployment of the platform that a context talks to.</summary>
    public enum BackendEnvironment { Local = 0, Sandbox = 1, Staging = 2, Live = 3 }

    /// <summary>The host that a request goes to. With <see cref="None"/> the request's path is a complete URL.</summary>
    public enum HostType { Default = 0, None = 1, Telemetry = 2 }

    /// <summary>The platform's addresses and shared secrets, supplied by the game. No remote host or secret is built in.</summary>
    public sealed class BackendSettings
    {
        /// <summary>The development server, which serves both the API and telemetry.</summary>
        public string LocalHost { get; init => field = BackendHosts.Validate(value); } = "http://localhost:8080";

        public BackendHosts? Sandbox { get; init; }
        public BackendHosts? Staging { get; init; }
        public BackendHosts? Live { get; init; }

        /// <summary>Appended to passwords before hashing. Without it e-mail credentials fail before anything is sent.</summary>
        public string? PasswordSalt { get; init; }

        /// <summary>Without it PSN credentials fail before anything is sent.</summary>
        public string? PsnRedirectUri { get; init; }
    }

    /// <summary>The base URLs of one environment. Both must be HTTPS, or HTTP on loopback; the telemetry URL ends in /v2.</summary>
    public sealed class BackendHosts(string api, string telemetry)
    {
        public string Api { get; } = Validate(api);

        public string Telemetry { get; } = Validate(telemetry).TrimEnd('/').EndsWith("/v2", StringComparison.Ordinal)
            ? telemetry
            : throw new ArgumentException($"The telemetry host '{telemetry}' must end in /v2.");

        internal static string Validate(string host) =>
            Uri.TryCreate(host, UriKind.Absolute, out var uri) && HTTP.IsAllowedAddress(uri) && uri.Query + uri.Fragment == ""
                ? host
                : throw new ArgumentException($"The host '{host}' must be an https URL, or an http URL on loopback, without a query.");
    }

    /// <summary>What the SDK needs from the game's engine, which it does not reference.</summary>
    public sealed class EngineServices
    {
        /// <summary>The app's data folder. Without it the SDK's folder is created in the working directory.</summary>
        public string? PersistentDataPath { get; init; }

        /// <summary>Returns the device's unique id, or null when it has none.</summary>
        public Func<string?> GetDeviceId { get; init; } = () => null;

        /// <summary>The information channel of the engine log. Streamed transfers call it from worker threads.</summary>
        public Action<string> Log { get; init; } = Console.WriteLine;
    }
}
