namespace ZRQ;

public static partial class SDK
{
    /// <summary>The game's handle on the SDK. A game creates one at start-up and keeps it for the whole run.</summary>
    public sealed class Context
    {
        private Context(Platform platform, string gameNamespace, Config config, string? contextId, EngineServices engine, BackendSettings backend)
        {
            InternalContext = new InternalContext(this, platform, gameNamespace, contextId, config, engine, backend);
            Account = new Account(InternalContext);
            Achievements = new Achievements(InternalContext);
            DataStorage = new DataStorage(InternalContext);
            Profile = new Profile(InternalContext);
            ThirdParty = new ThirdParty(InternalContext);
            Legal = new Legal(InternalContext);
            Telemetry = new Telemetry(InternalContext);
            Mods = new Mods(InternalContext);

            if (config.SkipLegalChecksAndEnableTelemetry == true) Telemetry.Enable();
            if (config.StandardTelemetryEnabled == true) Forget(Telemetry.Start());
        }

        public InternalContext InternalContext { get; }
        public Account Account { get; }
        public Achievements Achievements { get; }
        public DataStorage DataStorage { get; }
        public Profile Profile { get; }
        public ThirdParty ThirdParty { get; }
        public Legal Legal { get; }
        public Telemetry Telemetry { get; }
        public Mods Mods { get; }
        public string Namespace => InternalContext.Namespace;
        public Platform Platform => InternalContext.Platform;

        /// <summary>The live settings. Assigning merges, as <see cref="UpdateConfig"/> does.</summary>
        public Config Config
        {
            get => InternalContext.Config;
            set => UpdateConfig(value);
        }

        /// <summary>Loads the stored state and queues the start event. The context keeps <paramref name="config"/> and writes the defaults into it.</summary>
        public static Context Create(
            Platform platform, string gameNamespace, Config? config = null, string? contextId = null,
            EngineServices? engine = null, BackendSettings? backend = null) =>
            new(platform, gameNamespace, config ?? new(), contextId, engine ?? new(), backend ?? new());

        /// <summary>An alias of <see cref="Create"/>.</summary>
        public static Context Init(
            Platform platform, string gameNamespace, Config? config = null, string? contextId = null,
            EngineServices? engine = null, BackendSettings? backend = null) =>
            Create(platform, gameNamespace, config, contextId, engine, backend);

        /// <summary>Merges the settings that are set in <paramref name="config"/> into the live ones and applies them.</summary>
        public void UpdateConfig(Config config) => InternalContext.UpdateConfig(config);

        /// <summary>Sends the exit event, if standard telemetry is on. There is nothing to release.</summary>
        public Task<Result> Shutdown() => Config.StandardTelemetryEnabled == true ? Telemetry.Exit() : Task.FromResult(new Result { Success = true });

        public void Log(string message, LogLevel level, FlowData? flow = null) => InternalContext.Log(message, level, flow);

        /// <summary>Returns a snapshot of the ongoing and finished transfers that match every given filter.</summary>
        public List<ITransferStatus> GetTransfers(
            ETransferType? type = null, ETransferState? state = null, ETransferServiceType? serviceType = null, string? transferId = null) =>
            InternalContext.HTTP.GetTransfers().FindAll(transfer =>
                (type is null || transfer.Type == type)
                && (state is null || transfer.State == state)
                && (serviceType is null || transfer.ServiceType == serviceType)
                && (transferId is null || transfer.Id == transferId));
    }
}
