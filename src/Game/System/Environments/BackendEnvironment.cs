namespace Korvex.Vantor.System;

public static partial class Environment
{
    /// <summary>One of the backends that the game can talk to.</summary>
    /// <param name="name">The display name.</param>
    /// <param name="tag">Prefixes the keys of stored user records, so that one backend's never overwrite another's.</param>
    public sealed class BackendEnvironment(string name, string tag)
    {
        private readonly HostValue<Task<string>> _baseUri = new(static () => Task.FromResult("https://backend.invalid/"));

        public static BackendEnvironment Development { get; } = new("Development", "DEV_");

        public static BackendEnvironment Staging { get; } = new("Staging", "STG_");

        public static BackendEnvironment Production { get; } = new("Production", "PROD_");

        public string Name { get; } = name;

        public string Tag { get; } = tag;

        /// <summary>
        /// The address of the backend, set by the program before the game starts. Until then it is unreachable.
        /// </summary>
        public string BaseUri
        {
            get => _baseUri.Value.GetAwaiter().GetResult();
            set => _baseUri.Value = Task.FromResult(value);
        }

        /// <summary>For a backend that is still starting: reading the address blocks until the task completes.</summary>
        public void SetPendingBaseUri(Task<string> baseUri) => _baseUri.Value = baseUri;
    }
}
