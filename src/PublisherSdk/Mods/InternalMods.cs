using System.Globalization;
using ZRQ.Network;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>Implements <see cref="Mods"/>. This file holds the sync guard and what all operations share.</summary>
    public sealed partial class InternalMods : InternalService
    {
        public const char ModIdVersionFoldernameDelimiter = '_';
        public const string TemporaryFolderPrefix = "Temp";

        private const string AnyArchitecture = "Any";
        private const int DefaultLoadout = 0;

        // Static, because the contexts of a process can share their mod folders.
        private static readonly Lock _syncLock = new();
        private static int _processCounter;
        private static volatile bool _isSyncing;

        public InternalMods(InternalContext context) : base("Mods", context)
        {
            context.InternalMods = this;
            Cache = new InternalCache(context);
        }

        private InternalCache Cache { get; }

        private FileIO Files => InternalContext.FileIO;

        private int ChunkSize => InternalContext.Config.ChunkSize ?? minRecommendedChunkSize;

        /// <summary>Counts an operation as running, unless a sync is.</summary>
        public static Result SetModProcessCount()
        {
            lock (_syncLock)
            {
                if (_isSyncing) return SyncOngoing();
                _processCounter++;
                return Ok();
            }
        }

        public static void UnsetModProcessCount()
        {
            lock (_syncLock) _processCounter = Math.Max(0, _processCounter - 1);
        }

        /// <summary>Marks a sync as running, unless another one or a counted operation is.</summary>
        public static Result SetSync()
        {
            lock (_syncLock)
            {
                if (_isSyncing) return SyncOngoing();
                if (_processCounter > 0) return Fail(Error.Mods.OperationsOngoing, "There are other mod operations that are ongoing");
                _isSyncing = true;
                return Ok();
            }
        }

        public static void UnsetSync()
        {
            lock (_syncLock) _isSyncing = false;
        }

        public static bool IsSyncOngoing() => _isSyncing;

        public static int GetModProcessCount() => Volatile.Read(ref _processCounter);

        /// <summary>Returns -1 for anything but a 32-bit integer.</summary>
        public static int ParseModId(string? modId) => TryParseInt(modId, out var id) ? id : -1;

        /// <summary>Returns the platform's name as the mod routes spell it.</summary>
        public string GetModsPlatform() => InternalContext.Platform switch
        {
            Platform.Xbox => "Xbox_one",
            Platform.MacOS => "OSX",
            var platform => platform.ToString(),
        };

        /// <summary>Returns the content size in a mod's metadata, or 0.</summary>
        public ulong ParseSizeInMemory(Dictionary<string, string?>? metadata, int modId, FlowData? flowData)
        {
            if (metadata is null || !metadata.TryGetValue("size_in_memory", out var text)) return 0;
            if (ulong.TryParse(text?.Replace(",", ""), CultureInfo.InvariantCulture, out var size) && size > 0) return size;

            Log($"Backend returned invalid size for mod id {ToText(modId)}", LogLevel.L1_Debug, flowData);
            return 0;
        }

        private static Result Ok() => new() { Success = true };

        private static Result Fail(Enum subCategory, string details) => Fail<Result>(subCategory, details);

        private static T Fail<T>(Enum subCategory, string details, string? raw = "") where T : Result, new() =>
            new() { Error = new Error(subCategory, details, raw) };

        private static Result SyncOngoing() => Fail(Error.Mods.SyncOngoing, "A mods sync is already ongoing");

        private static Result ToResult(FileIO.FileIOStatus status, string failureDetails) => status.Success
            ? Ok()
            : Fail<Result>(FileIO.ConvertInternalFileError(status.ErrorCode), failureDetails, status.Message);

        private static string ToText(int number) => number.ToString(CultureInfo.InvariantCulture);

        private static string? ToText(int? number) => number?.ToString(CultureInfo.InvariantCulture);

        private static bool TryParseInt(string? text, out int number) => int.TryParse(text, CultureInfo.InvariantCulture, out number);

        private static DateTime? ParseOptionalTime(string? text) =>
            DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal, out var time) ? time : null;

        /// <summary>Converts an array of a response, which may be absent or hold nulls.</summary>
        private static List<TOut> Map<TIn, TOut>(TIn?[]? items, Func<TIn, TOut> convert) where TIn : class => [.. (items ?? []).OfType<TIn>().Select(convert)];

        private _RequestBuilder AnonymousRequest(HTTP.RESTMethod method, string path, FlowData flow) => Request(flow).SetRestMethod(method).SetPath(path);

        private _RequestBuilder SessionRequest(HTTP.RESTMethod method, string path, FlowData flow) => AnonymousRequest(method, path, flow).SetAuthHeader();

        /// <summary>A request that needs no login. A stored token may have expired, so it is sent only once it has been used to log in.</summary>
        private _RequestBuilder PublicRequest(HTTP.RESTMethod method, string path, FlowData flow) =>
            InternalContext.LoggedIn ? SessionRequest(method, path, flow) : AnonymousRequest(method, path, flow);

        private async Task<Result> Send(_RequestBuilder request, FlowData flow) => Parse(await request.Send(), flow).GetResultObject();

        /// <summary>Sends a request and returns the outcome with its payload, which is null exactly when the request failed.</summary>
        private async Task<(TResult Result, TReply? Reply)> Send<TResult, TReply>(_RequestBuilder request, FlowData flow)
            where TResult : Result, new()
            where TReply : _defaultHTTPBody
        {
            var parser = Parse<TReply>(await request.Send(), flow);
            var result = parser.GetResultObject<TResult>();
            if (!result.Success) return (result, null);
            return parser.ParseResponse() is { } reply
                ? (result, reply)
                : (Fail<TResult>(Error.InvalidNetworkResponse.NoResponseBody, "The response has no body"), null);
        }

        private FileIO.FileIOStatus StoreLocalChanges(bool hasLocalChanges)
        {
            InternalContext.Cache.Mods.SetHasLocalChanges(hasLocalChanges);
            return InternalContext.Cache.Mods.SaveCacheToDisk();
        }

        private string SubscribedPath(string? relativePath) => Files.GetModsPath(relativePath, Mods.LocalType.Subscribed);

        private FileIO.FileIOStatus WarnOnFailure(FileIO.FileIOStatus status, FlowData? flow)
        {
            if (!status.Success) Log(status.Message ?? "", LogLevel.L2_Warning, flow);
            return status;
        }
    }
}
