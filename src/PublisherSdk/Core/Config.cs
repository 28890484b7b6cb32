namespace ZRQ;

public static partial class SDK
{
    /// <summary>The settings of a context. Null means unset: the default at creation, "keep the current value" in an update.</summary>
    public sealed class Config
    {
        public BackendEnvironment? Environment { get; set; }
        public string? GameVersion { get; set; }

        /// <summary>The name under which telemetry groups this game's users.</summary>
        public string? Universe { get; set; }

        /// <summary>An explicit telemetry user id; without it a machine id is used.</summary>
        public string? UniverseId { get; set; }

        public LogLevel? LogLevel { get; set; }

        /// <summary>Receives the log lines instead of the engine log.</summary>
        public Logger? Logger { get; set; }

        public string? DiskIORoot { get; set; }
        public IDiskIO? DiskIOHandler { get; set; }

        /// <summary>The buffer size of streamed transfers, in bytes.</summary>
        public int? ChunkSize { get; set; }

        public ISO.Language? Language { get; set; }
        public Dictionary<string, string>? DefaultHeaders { get; set; }
        public ShadowConfig Shadow { get; set; } = new();
        public ThirdPartyConfig ThirdParty { get; set; } = new();
        public CloudSavesConfig CloudSaves { get; set; } = new();
        public AchievementsConfig Achievements { get; set; } = new();
        public ModsConfig Mods { get; set; } = new();
        public bool? StandardTelemetryEnabled { get; set; }
        public bool? SkipLegalChecksAndEnableTelemetry { get; set; }

        /// <summary>Copies every setting that is set in <paramref name="other"/>.</summary>
        public void SetIfNotNull(Config other)
        {
            Environment = other.Environment ?? Environment;
            GameVersion = other.GameVersion ?? GameVersion;
            Universe = other.Universe ?? Universe;
            UniverseId = other.UniverseId ?? UniverseId;
            LogLevel = other.LogLevel ?? LogLevel;
            Logger = other.Logger ?? Logger;
            DiskIORoot = other.DiskIORoot ?? DiskIORoot;
            DiskIOHandler = other.DiskIOHandler ?? DiskIOHandler;
            ChunkSize = other.ChunkSize ?? ChunkSize;
            Language = other.Language ?? Language;
            DefaultHeaders = other.DefaultHeaders ?? DefaultHeaders;
            Shadow.Enabled = other.Shadow.Enabled ?? Shadow.Enabled;
            Shadow.Credential = other.Shadow.Credential ?? Shadow.Credential;
            Shadow.AutoCreate = other.Shadow.AutoCreate ?? Shadow.AutoCreate;
            Shadow.AutoMerge = other.Shadow.AutoMerge ?? Shadow.AutoMerge;
            ThirdParty.AutoLogin = other.ThirdParty.AutoLogin ?? ThirdParty.AutoLogin;
            ThirdParty.Xbox.Enabled = other.ThirdParty.Xbox.Enabled ?? ThirdParty.Xbox.Enabled;
            ThirdParty.Psn.Enabled = other.ThirdParty.Psn.Enabled ?? ThirdParty.Psn.Enabled;
            ThirdParty.Nintendo.Enabled = other.ThirdParty.Nintendo.Enabled ?? ThirdParty.Nintendo.Enabled;
            CloudSaves.RootPath = other.CloudSaves.RootPath ?? CloudSaves.RootPath;
            Achievements.RootPath = other.Achievements.RootPath ?? Achievements.RootPath;
            Mods.RootPath = other.Mods.RootPath ?? Mods.RootPath;
            StandardTelemetryEnabled = other.StandardTelemetryEnabled ?? StandardTelemetryEnabled;
            SkipLegalChecksAndEnableTelemetry = other.SkipLegalChecksAndEnableTelemetry ?? SkipLegalChecksAndEnableTelemetry;
        }

        internal void FillDefaults()
        {
            LogLevel ??= SDK.LogLevel.L3_Error;
            Environment ??= BackendEnvironment.Sandbox;
            Language ??= ISO.Language.en;
            Shadow.Enabled ??= false;
            Shadow.AutoCreate ??= false;
            Shadow.AutoMerge ??= false;
            StandardTelemetryEnabled ??= true;
            ChunkSize ??= minRecommendedChunkSize;
            SkipLegalChecksAndEnableTelemetry ??= false;
            ThirdParty.AutoLogin ??= false;
            ThirdParty.Xbox.Enabled ??= false;
            ThirdParty.Psn.Enabled ??= false;
            ThirdParty.Nintendo.Enabled ??= false;
        }
    }

    /// <summary>Settings of shadow accounts, which are identified by the device alone.</summary>
    public sealed class ShadowConfig
    {
        public bool? Enabled { get; set; }
        public Credential.Shadow? Credential { get; set; }
        public bool? AutoCreate { get; set; }
        public bool? AutoMerge { get; set; }
    }

    /// <summary>Settings of console accounts.</summary>
    public sealed class ThirdPartyConfig
    {
        public ConsoleConfig Xbox { get; set; } = new();
        public ConsoleConfig Psn { get; set; } = new();
        public ConsoleConfig Nintendo { get; set; } = new();
        public bool? AutoLogin { get; set; }
    }

    /// <summary>Settings of one console's accounts.</summary>
    public sealed class ConsoleConfig
    {
        public bool? Enabled { get; set; }
    }

    /// <summary>Where cloud saves are stored on the device.</summary>
    public sealed class CloudSavesConfig
    {
        public string? RootPath { get; set; }
    }

    /// <summary>Where achievement data is stored on the device.</summary>
    public sealed class AchievementsConfig
    {
        public string? RootPath { get; set; }
    }

    /// <summary>Where mods are stored on the device.</summary>
    public sealed class ModsConfig
    {
        public string? RootPath { get; set; }
    }
}
