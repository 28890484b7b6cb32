using System.Text;
using ZRQ.Network;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>Implements <see cref="Achievements"/>. Definitions and images are cached with their ETags; progress is always fetched.</summary>
    public sealed class InternalAchievements : InternalService
    {
        private const string ProgressPath = "achievements/userdata";

        public InternalAchievements(InternalContext context) : base("Achievements", context) => context.InternalAchievements = this;

        private Cache.AchievementsData Cached => InternalContext.Cache.Achievements;

        public async Task<Achievements.Result.List> List(FlowData? flowData)
        {
            var flow = BeginFlow("Achievements.List", flowData);
            var metadata = await GetAllMetadata(flow);
            if (!metadata.Success) return CastResult<Achievements.Result.List>(metadata);

            var progress = (await GetAllProgress(flow)).Progress;
            return new Achievements.Result.List
            {
                Success = true,
                Achievements = (metadata.Metadata ?? []).ToDictionary(
                    entry => entry.Key, entry => new Achievements.Result.Achievement(entry.Value, progress?.GetValueOrDefault(entry.Key))),
            };
        }

        public async Task<_GetAllMetadata> GetAllMetadata(FlowData? flowData)
        {
            var flow = BeginFlow("Achievements.GetAllMetadata", flowData);
            var result = await GetMetadata(flow);
            if (result.Success) result = await GetImagedata(flow);
            return result.Success ? new _GetAllMetadata { Success = true, Metadata = Cached.AllMetadata } : CastResult<_GetAllMetadata>(result);
        }

        public async Task<Result> GetMetadata(FlowData? flowData)
        {
            var flow = BeginFlow("Achievements.GetMetadata", flowData, LogLevel.L0_Info);
            var response = await GetIfChanged("achievements/metadata", Cached.MetadataEtag, flow);
            if (response.StatusCode == 304) return new Result { Success = true };

            var reply = Parse<_GetMetadata>(response, flow);
            var result = reply.GetResultObject();
            if (!result.Success || reply.ParseResponse()?.achievements is not { Count: > 0 } achievements) return result;

            lock (InternalContext.CacheLock)
            {
                Cached.SetMetadataEtag(response.GetHeader("ETag"));
                Cached.SetAllMetadata(achievements.Where(entry => entry.Value is not null).ToDictionary(entry => entry.Key, entry => ToMetadata(entry.Value!)));
                Cached.SaveMetadataToDisk();

                // The images were held by the replaced objects, and the platform does not send unchanged images again.
                Cached.LoadImagesFromDisk();
            }
            return new Result { Success = true };
        }

        public async Task<Result> GetImagedata(FlowData? flowData)
        {
            var flow = BeginFlow("Achievements.GetImagedata", flowData, LogLevel.L0_Info);
            var response = await GetIfChanged("achievements/imagedata", Cached.ImagedataEtag, flow);
            if (response.StatusCode == 304) return new Result { Success = true };
            if (response.StatusCode != 200) return Parse(response, flow).GetResultObject();

            var images = Encoding.UTF8.GetString(response.Body ?? []);

            // A concurrent listing must not store its images under this ETag.
            lock (InternalContext.CacheLock)
            {
                Cached.SetImageDataEtag(response.GetHeader("ETag"));
                Cached.SaveImagedataToDisk(images);
                Cached.LoadImages(images);
            }
            return new Result { Success = true };
        }

        public async Task<_GetAllProgress> GetAllProgress(FlowData? flowData)
        {
            var flow = BeginFlow("Achievements.GetAllProgress", flowData);
            if (!InternalContext.LoggedIn) return NotLoggedIn<_GetAllProgress>("get all achievements progress");

            var reply = Parse<_GetProgress>(await Request(flow).SetPath(ProgressPath).AddNamespaceToPath().SetAuthHeader().Send(), flow);
            var result = reply.GetResultObject<_GetAllProgress>();
            if (result.Success && reply.ParseResponse()?.achievements is { Count: > 0 } achievements)
                result.Progress = achievements.Where(entry => entry.Value is not null).ToDictionary(entry => entry.Key, entry => ToProgress(entry.Value!, flow));
            if (result.Error == Error.NotFound.NoResource)
                result.Error = new Error(Error.NotFound.NoAchievement, "No achievement progress has been registered for the current user", "");
            return result;
        }

        public async Task<Result> Register(IReadOnlyDictionary<string, Achievements.Progress> achievements, FlowData? flowData)
        {
            var flow = BeginFlow("Achievements.Register", flowData);
            if (!InternalContext.LoggedIn) return NotLoggedIn("register progress for an achievement");

            var entries = achievements.Select(entry => new _Send(entry.Key, entry.Value.IsAchieved, entry.Value.Value ?? 0)).ToList();
            var request = Request(flow).SetRestMethod(HTTP.RESTMethod.PUT).SetPath(ProgressPath).AddNamespaceToPath().SetAuthHeader().SetBody(entries);
            var reply = Parse<_Verdicts>(await request.Send(), flow);
            var result = reply.GetResultObject();
            if (!result.Success || reply.ParseResponse()?.data is not { Count: > 0 } verdicts) return result;

            var rejected = entries.Select(entry => entry.id).Where(id => verdicts.GetValueOrDefault(id) is not "OK").ToList();
            if (rejected.Count == 0) return result;

            result.Success = false;
            result.Error = new Error(
                Error.InternalError.InternalError, $"The following achievements failed to register in the backend: {string.Join(',', rejected)}", "");
            return result;
        }

        private static Achievements.Metadata ToMetadata(_Metadata entry) => new()
        {
            Name = entry.name,
            Titles = entry.titles,
            Descriptions = entry.descriptions,
            ProgressMax = entry.progress_max,
            ProgressMin = entry.progress_min,
            Hidden = entry.hidden,
        };

        private Achievements.Progress ToProgress(_Achievement entry, FlowData flow)
        {
            return new Achievements.Progress
            {
                IsAchieved = entry.isAchieved,
                UpdatedDate = ParseDate(entry.updated, "achievement.updated"),
                AchievedDate = ParseDate(entry.achieved, "achievement.achieved"),
                Value = entry.progress,
            };

            DateTime? ParseDate(string? text, string descriptor) =>
                text is null ? null : ParseDateTime(text, "Achievements.PerformGetProgressCall", descriptor, flow);
        }

        private Task<HTTP.Response> GetIfChanged(string path, string? etag, FlowData flow) =>
            Request(flow).SetPath(path).AddNamespaceToPath().AddHeader("If-None-Match", etag ?? "").Send();

        /// <summary>The cached definitions, by id.</summary>
        public sealed class _GetAllMetadata : Result
        {
            public Dictionary<string, Achievements.Metadata>? Metadata { get; set; }
        }

        /// <summary>The player's progress by id, or null when there is none.</summary>
        public sealed class _GetAllProgress : Result
        {
            public Dictionary<string, Achievements.Progress>? Progress { get; set; }
        }

        private sealed record _Metadata(
            Dictionary<string, string>? descriptions, bool hidden, string? name, int progress_max, int progress_min, Dictionary<string, string>? titles);

        private sealed record _Achievement(bool isAchieved, string? achieved, string? updated, int progress);

        private sealed record _Send(string id, bool isAchieved, int progress);

        private sealed class _GetMetadata : _defaultHTTPBody
        {
            public Dictionary<string, _Metadata?>? achievements { get; set; }
        }

        private sealed class _GetProgress : _defaultHTTPBody
        {
            public Dictionary<string, _Achievement?>? achievements { get; set; }
        }

        private sealed class _Verdicts : _defaultHTTPBody
        {
            public Dictionary<string, object?>? data { get; set; }
        }
    }
}
