namespace ZRQ;

public static partial class SDK
{
    /// <summary>
    /// Browses, installs and publishes mods. An omitted loadout is loadout 0. A sync excludes most other operations, in every context
    /// of the process: whichever comes second fails at once with an <see cref="Error.Mods"/> error.
    /// </summary>
    public sealed partial class Mods : Service
    {
        private readonly InternalMods _internalMods;

        internal Mods(InternalContext context) => _internalMods = new InternalMods(context);

        public Task<Result.Search> Search(
            string? searchQuery = null, int? page = null, int? pageSize = null, List<string>? tags = null, SortMethod sortBy = SortMethod.DisplayName,
            SearchOrder orderBy = SearchOrder.Ascending, string? author = null, bool? onlyModsByMe = null) =>
            _internalMods.Search(searchQuery, page, pageSize, tags, sortBy, orderBy, author, onlyModsByMe, null);

        public Task<Result.GetDetails> GetDetails(int? modId, string? os = null) => CountAsync(() => _internalMods.GetDetails(modId, os, null));

        public Task<Result.GetDetails> GetDetails(Mod mod, string? os = null) => GetDetails(mod.ModId, os);

        public Task<Result.GetVersions> GetVersions(int modId) => _internalMods.GetVersions(modId, null);

        public Task<Result.ModDependencies> GetAllDependencies(List<int> mods) => CountAsync(() => _internalMods.GetAllDependencies(mods, null));

        public Task<Result.ModDependencies> GetDependencyCandidates(int modId, string? searchQuery = null, int? amount = null) =>
            CountAsync(() => _internalMods.GetDependencyCandidates(modId, searchQuery, amount, null));

        public Task<Result.GetGameData> GetGameData() => CountAsync(() => _internalMods.GetGameData(null));

        /// <summary>Lists the loadout's subscribed mods, then all work-in-progress and unmanaged ones. Offline it lists what is on the device.</summary>
        public Task<Result.List> List(int? loadoutId = null) => CountAsync(() => _internalMods.GetAll(loadoutId));

        public Task<Result.Rate> Rate(int modId, int rating) => CountAsync(() => _internalMods.Rate(modId, rating, null));

        public Task<Result.GetUserRating> GetUserRating(int modId) => CountAsync(() => _internalMods.GetUserRating(modId, null));

        public Task<SDK.Result> Report(int modId, ReportReason reason, string? description) => _internalMods.Report(modId, reason, description, null);

        /// <summary>Succeeds offline too, and then sets <see cref="HasLocalChanges"/>. So do disabling, ordering and unsubscribing.</summary>
        public Task<SDK.Result> Enable(int modId, int? loadoutId = null) => CountAsync(() => _internalMods.Enable(modId, loadoutId, null));

        public Task<SDK.Result> Disable(int modId, int? loadoutId = null) => CountAsync(() => _internalMods.Disable(modId, loadoutId, null));

        /// <summary>Enables a work-in-progress mod.</summary>
        public SDK.Result Enable(string guid) => Count(() => _internalMods.Enable(guid, null));

        /// <summary>Disables a work-in-progress mod.</summary>
        public SDK.Result Disable(string guid) => Count(() => _internalMods.Disable(guid, null));

        /// <summary>Changes only the platform's state; the device follows at the next sync.</summary>
        public Task<SDK.Result> EnableBulk(List<int> modIds, int? loadoutId = null) => CountAsync(() => _internalMods.EnableBulk(modIds, loadoutId, null));

        /// <inheritdoc cref="EnableBulk"/>
        public Task<SDK.Result> DisableBulk(List<int> modIds, int? loadoutId = null) => CountAsync(() => _internalMods.DisableBulk(modIds, loadoutId, null));

        public Task<SDK.Result> SetActivationOrder(List<ModActivation>? modActivationOrderList, int? loadoutId = null) =>
            CountAsync(() => _internalMods.SetActivationOrder(modActivationOrderList, loadoutId, null));

        /// <summary>Takes each mod's position from its entry for the loadout, not from its index in the list.</summary>
        public Task<SDK.Result> SetActivationOrder(List<Mod>? modOrderList, int? loadoutId = null) =>
            CountAsync(() => _internalMods.SetActivationOrder(modOrderList, loadoutId, null));

        public Task<Result.ResetActivationOrder> ResetActivationOrder(int? loadoutId = null) =>
            CountAsync(() => _internalMods.ResetActivationOrder(loadoutId, null));

        /// <summary>Publishes a new mod from files anywhere on the device. The account needs a social display name.</summary>
        public Task<Result.Publish> Publish(
            string displayName, string? recommendedGameVersion, string? shortDescription, string? longDescription, string contentAbsolutePath,
            string? os = null, List<string>? tags = null, string? thumbnailAbsolutePath = null, List<string>? screenshotsAbsolutePaths = null,
            string? backgroundColor = null, List<ModDependency>? dependencies = null, string? forumLink = null) =>
            CountAsync(() => _internalMods.Publish(
                displayName, shortDescription, longDescription, new(contentAbsolutePath, thumbnailAbsolutePath, screenshotsAbsolutePaths),
                new(recommendedGameVersion, os, tags, backgroundColor, dependencies, forumLink), null));

        /// <summary>Publishes a work-in-progress mod and stores the new id in its record. The account needs a social display name.</summary>
        public Task<Result.Publish> PublishWIP(
            string wipGuid, string? recommendedGameVersion, string? os = null, List<string>? tags = null, string? backgroundColor = null,
            List<ModDependency>? dependencies = null, string? forumLink = null) =>
            CountAsync(() => _internalMods.PublishWIP(wipGuid, new(recommendedGameVersion, os, tags, backgroundColor, dependencies, forumLink), null));

        /// <summary>Publishes a new version. Files that are not given stay as they are, but the dependencies are always replaced.</summary>
        public Task<Result.PublishUpdate> PublishUpdate(
            int modId, string? recommendedGameVersion, string? shortDescription, string? longDescription, string? os = null, List<string>? tags = null,
            string? contentAbsolutePath = null, string? thumbnailAbsolutePath = null, List<string>? screenshotsAbsolutePathsToToAddOrUpdate = null,
            List<string>? screenshotsFilenamesToRemove = null, string? backgroundColor = null, List<ModDependency>? dependencies = null,
            string? changeLog = null, string? forumLink = null) =>
            CountAsync(() => _internalMods.PublishUpdate(
                modId, shortDescription, longDescription, new(contentAbsolutePath, thumbnailAbsolutePath, screenshotsAbsolutePathsToToAddOrUpdate),
                screenshotsFilenamesToRemove, changeLog, new(recommendedGameVersion, os, tags, backgroundColor, dependencies, forumLink), null));

        /// <summary>Publishes a new version of a work-in-progress mod from the files in its folder.</summary>
        public Task<Result.PublishUpdate> PublishUpdateWIP(
            string wipGuid, string? recommendedGameVersion, string? os = null, List<string>? tags = null, bool updateContent = false,
            bool updateThumbnail = false, List<string>? screenshotsFilenamesToAddOrUpdate = null, List<string>? screenshotsFilenamesToRemove = null,
            string? backgroundColor = null, List<ModDependency>? dependencies = null, string? changeLog = null, string? forumLink = null) =>
            CountAsync(() => _internalMods.PublishUpdateWIP(
                wipGuid, updateContent, updateThumbnail, screenshotsFilenamesToAddOrUpdate, screenshotsFilenamesToRemove, changeLog,
                new(recommendedGameVersion, os, tags, backgroundColor, dependencies, forumLink), null));

        public Task<SDK.Result> Unpublish(int modId) => CountAsync(() => _internalMods.Unpublish(modId, null));

        /// <summary>Creates the folder of a new work-in-progress mod. Put the files there, then name them with <see cref="UpdateWIP"/>.</summary>
        public Result.Register RegisterWIP(string? displayName, string? shortDescription = null, string? longDescription = null, ulong size = 0) =>
            Count(() => _internalMods.RegisterWIP(displayName, shortDescription, longDescription, size));

        /// <summary>An omitted text or size keeps its stored value, but an omitted file name is cleared.</summary>
        public SDK.Result UpdateWIP(
            string guid, string? displayName = null, string? contentFilename = null, string? shortDescription = null, string? longDescription = null,
            ulong size = 0, string? thumbnailFilename = null, List<string>? screenshotsFilenames = null) =>
            Count(() => _internalMods.UpdateWorkInProgress(
                guid, displayName, contentFilename, shortDescription, longDescription, size, thumbnailFilename, screenshotsFilenames));

        /// <summary>Deletes a work-in-progress mod with its folder. A published copy stays on the platform.</summary>
        public SDK.Result UnregisterWIP(string guid) => Count(() => _internalMods.UnregisterWIP(guid, null));

        public Task<SDK.Result> Subscribe(Mod mod, int? loadoutId = null) => Subscribe(mod.ModId, mod.Version, loadoutId);

        /// <summary>Subscribes to a version, by default the latest, enables it and downloads it. The transfer's id is the mod's.</summary>
        public Task<SDK.Result> Subscribe(int modId, string? version = null, int? loadoutId = null) =>
            CountAsync(() => _internalMods.Subscribe(modId, version, loadoutId, null));

        public Task<SDK.Result> Unsubscribe(Mod mod, int? loadoutId = null) => Unsubscribe(mod.ModId, loadoutId);

        /// <summary>Without a loadout, removes the mod from all loadouts; the local copy must then be in loadout 0.</summary>
        public Task<SDK.Result> Unsubscribe(int modId, int? loadoutId = null) => CountAsync(() => _internalMods.Unsubscribe(modId, loadoutId, null));

        /// <summary>An upstream sync also succeeds when the platform refuses some of its changes; <see cref="HasLocalChanges"/> then stays set.</summary>
        public Task<SDK.Result> Sync(SyncDirection syncDirection = SyncDirection.Default) => _internalMods.Sync(syncDirection, null);

        /// <summary>True if the device has changes that the platform did not accept. The next sync then needs a direction.</summary>
        public bool HasLocalChanges() => _internalMods.HasLocalChanges(null);

        public bool IsSyncOngoing() => InternalMods.IsSyncOngoing();

        /// <summary>Runs an operation that must not overlap with a sync.</summary>
        private static T Count<T>(Func<T> operation) where T : SDK.Result, new()
        {
            if (InternalMods.SetModProcessCount() is { Success: false } refusal) return CastResult<T>(refusal);
            try
            {
                return operation();
            }
            finally
            {
                InternalMods.UnsetModProcessCount();
            }
        }

        /// <inheritdoc cref="Count"/>
        private static async Task<T> CountAsync<T>(Func<Task<T>> operation) where T : SDK.Result, new()
        {
            if (InternalMods.SetModProcessCount() is { Success: false } refusal) return CastResult<T>(refusal);
            try
            {
                return await operation();
            }
            finally
            {
                InternalMods.UnsetModProcessCount();
            }
        }
    }
}
