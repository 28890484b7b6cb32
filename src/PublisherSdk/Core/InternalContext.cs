using ZRQ.Network;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>The state that all services of a context share: settings, ids, the HTTP and disk layers, the cache and the log.</summary>
    public sealed class InternalContext
    {
        private const string UniversePrefix = "yurm_";

        private readonly EngineServices _engine;
        private Cache _cache;

        internal InternalContext(
            Context context, Platform platform, string gameNamespace, string? contextId, Config config,
            EngineServices engine, BackendSettings backend)
        {
            _engine = engine;
            Context = context;
            Platform = platform;
            Namespace = gameNamespace;
            ContextId = contextId;
            Backend = backend;
            Config = config;
            Config.FillDefaults();

            HTTP = new HTTPPlatformClient(context);
            FileIO = new FileIO(this, engine.PersistentDataPath);
            OnDiskIOUpdated();
            OnRootPathUpdated();
            OnCloudSavesRootPathUpdated();
            OnAchievementsRootPathUpdated();
            OnModsRootPathUpdated();

            SetTelemetryUUId();
            SetMachineUid();
            OnUniverseUpdated();
            OnDefaultHeadersUpdated();
            _cache = new Cache(this);
        }

        public static FileLocks DiskFileLocks { get; } = new();

        /// <summary>Guards the caches of all contexts. To avoid deadlocks, take it before a file lock and never after one.</summary>
        public static Lock CacheLock { get; } = new();

        /// <summary>Guards the queue of standard telemetry events, so that none is lost while telemetry is being enabled.</summary>
        public static Lock StandardCallsLock { get; } = new();

        // Each service registers itself here while the context is constructed.
        public InternalAccount InternalAccount { get; internal set; } = null!;
        public InternalAchievements InternalAchievements { get; internal set; } = null!;
        public InternalDataStorage InternalDataStorage { get; internal set; } = null!;
        public InternalProfile InternalProfile { get; internal set; } = null!;
        public InternalThirdParty InternalThirdParty { get; internal set; } = null!;
        public InternalLegal InternalLegal { get; internal set; } = null!;
        public InternalTelemetry InternalTelemetry { get; internal set; } = null!;
        public InternalMods InternalMods { get; internal set; } = null!;

        public Context Context { get; }
        public Config Config { get; }
        public BackendSettings Backend { get; }
        public HTTP HTTP { get; }
        public FileIO FileIO { get; }
        public DateTime SessionStart { get; } = DateTime.UtcNow;
        public Platform Platform { get; }

        /// <summary>The game's id on the platform.</summary>
        public string Namespace { get; }

        /// <summary>An optional folder level that keeps the sessions of several contexts apart.</summary>
        public string? ContextId { get; }

        public string TelemetryUniverse { get; private set; } = "";
        public string? TelemetryUniverseId { get; private set; }

        /// <summary>Identifies this run of the game.</summary>
        public string ApplicationSessionId { get; } = GenerateUUId();

        /// <summary>The device id that the engine reports.</summary>
        public string? MachineUId { get; private set; }

        /// <summary>A random id stored on disk, the fallback for devices without an id.</summary>
        public string? MachineGeneratedUId { get; private set; }

        public Cache Cache
        {
            get { lock (CacheLock) return _cache; }
            set { lock (CacheLock) _cache = value; }
        }

        public bool LoggedIn => Cache.Player.LoggedIn;

        /// <summary>Records a successful login. Shadow sessions and those of unknown trust are kept in memory only.</summary>
        public void SetLoggedIn(
            string userId, string sessionToken, string? refreshToken, TrustLevel.Level trustLevel, string? sessionNamespace, FlowData? flow)
        {
            Log($"Account logged in, user id: {userId}", LogLevel.L1_Debug, flow);
            if (Config.StandardTelemetryEnabled == true) Forget(InternalTelemetry.AccountLogin(flow));
            Cache.Player.SetLoggedIn(userId);
            Cache.Session.SetSession(sessionToken, refreshToken, trustLevel, sessionNamespace);
            if (trustLevel is not (TrustLevel.Level.Undefined or TrustLevel.Level.Shadow)) Cache.Session.SaveCacheToDisk();
        }

        /// <summary>Marks the player as logged out. A hard clear also deletes the tokens, so the session cannot be resumed.</summary>
        public void ClearLoginSession(bool hardClear)
        {
            Cache.Player.SetLoggedOut(hardClear);
            if (!hardClear) return;
            Cache.Session.ClearSession();
            Cache.Session.SaveCacheToDisk();
            Cache.Player.SaveCacheToDisk();
        }

        /// <summary>Returns the base URL in the current environment, or an empty string when there is none.</summary>
        public string GetHostname(HostType hostType)
        {
            if (hostType == HostType.None) return "";
            switch (Config.Environment)
            {
                case BackendEnvironment.Local: return Backend.LocalHost;
                case BackendEnvironment.Sandbox: return SelectHost(Backend.Sandbox, hostType);
                case BackendEnvironment.Staging: return SelectHost(Backend.Staging, hostType);
                case BackendEnvironment.Live: return SelectHost(Backend.Live, hostType);
                default:
                    Log($"BackendEnvironment: \"{Config.Environment}\", has not been implemented in ZRQ.SDK.InternalContext.GetHostname(HostType)",
                        LogLevel.L1_Debug);
                    return "";
            }
        }

        public string GetPlatform() => SDK.GetPlatform(Platform);

        public void Log(string message, LogLevel level, FlowData? flow = null)
        {
            if (level == LogLevel.L9_None || Config.LogLevel > level) return;

            var line = $"{flow?.Id} {message}";
            if (Config.Logger is { } logger) logger(line, level);
            else _engine.Log($"[{LogNames[(int)level]}]{line}");
        }

        public void UpdateConfig(Config update)
        {
            ArgumentNullException.ThrowIfNull(update);
            Config.SetIfNotNull(update);
            OnConfigUpdated(update);
        }

        /// <summary>Loads the generated machine id, or creates and stores one. If it cannot be stored it lasts for this run.</summary>
        public void SetTelemetryUUId()
        {
            FileIO.ReadText(FileIO.FilePath.SessionId, out var stored);
            MachineGeneratedUId = stored ?? GenerateUUId();
            if (stored is null) FileIO.Write(FileIO.FilePath.SessionId, MachineGeneratedUId);
        }

        public bool SetMachineUid()
        {
            MachineUId = _engine.GetDeviceId();
            return true;
        }

        private string SelectHost(BackendHosts? hosts, HostType hostType)
        {
            if (hosts is not null) return hostType == HostType.Telemetry ? hosts.Telemetry : hosts.Api;
            Log($"No hosts are configured for the {Config.Environment} environment", LogLevel.L3_Error);
            return "";
        }

        private void OnConfigUpdated(Config update)
        {
            if (update.DefaultHeaders is not null) OnDefaultHeadersUpdated();
            if (update.Universe is not null || update.UniverseId is not null) OnUniverseUpdated();
            if (update.DiskIORoot is not null) OnRootPathUpdated();
            if (update.DiskIOHandler is not null) OnDiskIOUpdated();
            if (update.CloudSaves.RootPath is not null) OnCloudSavesRootPathUpdated();
            if (update.Achievements.RootPath is not null) OnAchievementsRootPathUpdated();
            if (update.Mods.RootPath is not null) OnModsRootPathUpdated();
        }

        private void OnUniverseUpdated()
        {
            var universe = string.IsNullOrEmpty(Config.Universe) ? null : Config.Universe;
            if (!string.IsNullOrEmpty(Config.UniverseId))
            {
                TelemetryUniverseId = Config.UniverseId;
                TelemetryUniverse = universe ?? UniversePrefix + "invalid_universe";
                return;
            }

            var prefix = UniversePrefix;
            if (!string.IsNullOrEmpty(MachineUId))
            {
                TelemetryUniverseId = MachineUId;
            }
            else if (!string.IsNullOrEmpty(MachineGeneratedUId))
            {
                TelemetryUniverseId = MachineGeneratedUId;
                prefix += "uu_";
            }
            TelemetryUniverse = prefix + (universe ?? "id");
        }

        private void OnDefaultHeadersUpdated()
        {
            HTTP.ClearDefaultHeaders();
            try
            {
                foreach (var (name, value) in Config.DefaultHeaders ?? []) HTTP.AddDefaultHeader(name, value);
            }
            finally
            {
                // Without this header the platform answers in its legacy error format, so a rejected header must not drop it.
                HTTP.AddDefaultHeader("X-ZRQ-Error-Version", "v2");
            }
        }

        private void OnDiskIOUpdated() => FileIO.DiskIO = Config.DiskIOHandler ?? FileIO.DiskIO;

        private void OnRootPathUpdated() => FileIO.RootPath = Config.DiskIORoot;

        private void OnCloudSavesRootPathUpdated() => FileIO.CloudSavesRootPath = Config.CloudSaves.RootPath;

        private void OnAchievementsRootPathUpdated() => FileIO.AchievementsRootPath = Config.Achievements.RootPath;

        private void OnModsRootPathUpdated() => FileIO.ModsRootPath = Config.Mods.RootPath;
    }
}
