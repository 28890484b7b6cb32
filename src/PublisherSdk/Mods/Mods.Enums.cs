namespace ZRQ;

public static partial class SDK
{
    public sealed partial class Mods
    {
        private static readonly Dictionary<SortMethod, string> _sortKVs = new()
        {
            [SortMethod.DisplayName] = "displayName",
            [SortMethod.Created] = "created",
            [SortMethod.Updated] = "updated",
            [SortMethod.Rating] = "rating",
            [SortMethod.Popularity] = "popularity",
            [SortMethod.ActivationOrder] = "activationOrder",
        };

        private static readonly Dictionary<string, ModState> _statesKVs = new()
        {
            ["published"] = ModState.Published,
            ["publishing"] = ModState.Publishing,
            ["disabledByManager"] = ModState.Disabled,
            ["removedByUser"] = ModState.Removed,
            ["rejectedVirus"] = ModState.Rejected,
        };

        private static readonly Dictionary<string, LocalType> _localtypeKVs = new()
        {
            ["Subscribed"] = LocalType.Subscribed,
            ["WorkInProgress"] = LocalType.WorkInProgress,
            ["Unmanaged"] = LocalType.Unmanaged,
        };

        /// <summary>What a mod depends on: downloadable content or another mod.</summary>
        public enum DependencyType { Dlc = 0, Mod = 1, Unknown = 2 }

        /// <summary>The role of an uploaded file.</summary>
        public enum FileType { Thumbnail = 0, DescriptionImage = 1, Screenshot = 2, Content = 3 }

        /// <summary>The origin of a local mod, which selects its folder.</summary>
        public enum LocalType { Subscribed = 0, WorkInProgress = 1, Unmanaged = 2 }

        /// <summary>A mod's state on the platform. A sync downloads only published mods.</summary>
        public enum ModState { Published = 0, Publishing = 1, Disabled = 2, Removed = 3, Rejected = 4 }

        /// <summary>Why a player reports a mod.</summary>
        public enum ReportReason { Copyright = 0, Nudity = 1, Violence = 2, Harrassment = 3, Spam = 4, Hate = 5, DoesNotWork = 6, Other = 7 }

        /// <summary>The direction in which search results are sorted.</summary>
        public enum SearchOrder { Ascending = 0, Descending = 1 }

        /// <summary>The key by which search results are sorted.</summary>
        public enum SortMethod { DisplayName = 0, Created = 1, Updated = 2, Rating = 3, Popularity = 4, ActivationOrder = 5 }

        /// <summary>Which side wins a sync: the platform (downstream) or the device (upstream). The default is downstream, unless there are offline changes.</summary>
        public enum SyncDirection { Default = 0, Downstream = 1, Upstream = 2 }

        public static string GetSortString(SortMethod method) => _sortKVs.GetValueOrDefault(method, "");

        public static string GetSearchOrderString(SearchOrder order) => order switch
        {
            SearchOrder.Ascending => "asc",
            SearchOrder.Descending => "desc",
            _ => "",
        };

        /// <summary>An unknown name reads as published.</summary>
        public static ModState GetModState(string? state) => _statesKVs.GetValueOrDefault(state ?? "");

        public static string GetModState(ModState state) => _statesKVs.FirstOrDefault(entry => entry.Value == state).Key ?? "published";

        /// <summary>An unknown name reads as subscribed.</summary>
        public static LocalType GetLocalType(string? type) => _localtypeKVs.GetValueOrDefault(type ?? "");

        public static string GetLocalType(LocalType type) => _localtypeKVs.FirstOrDefault(entry => entry.Value == type).Key ?? "Subscribed";

        public static string GetFileType(FileType type) => type switch
        {
            FileType.Thumbnail => "thumbnail",
            FileType.Screenshot => "screenshot",
            FileType.Content => "content",
            _ => "",
        };

        public static string GetReportReason(ReportReason reason) => Enum.IsDefined(reason) ? reason.ToString().ToLowerInvariant() : "";

        public static string GetDependencyType(DependencyType type) => type switch
        {
            DependencyType.Dlc => "DLC",
            DependencyType.Mod => "MOD",
            _ => "",
        };

        public static DependencyType GetDependencyType(string? type) =>
            FindMember(typeof(DependencyType), type, StringComparison.OrdinalIgnoreCase) as DependencyType? ?? DependencyType.Unknown;
    }
}
