namespace ZRQ;

public static partial class SDK
{
    public sealed partial class InternalMods
    {
        public bool HasLocalChanges(FlowData? flowData)
        {
            BeginFlow("Mods.HasLocalChanges", flowData);
            return InternalContext.Cache.Mods.HasLocalChanges;
        }

        public async Task<Result> Sync(Mods.SyncDirection syncDirection, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.Sync", flowData);
            if (!InternalContext.LoggedIn) return NotLoggedIn("sync mods");
            if (syncDirection == Mods.SyncDirection.Default && InternalContext.Cache.Mods.HasLocalChanges)
            {
                return Fail(
                    Error.Mods.PromptNeeded,
                    "There has been local changes while the user was offline, prompt the user to decide if an upstream sync should be done");
            }

            if (SetSync() is { Success: false } refusal) return refusal;
            try
            {
                if (!Cache.LoadStatus.Success) Cache.UpdateManagedCache();
                var result = await (syncDirection == Mods.SyncDirection.Upstream ? UpstreamSync(flow) : DownstreamSync(flow));
                var cleaned = ToResult(CleanSubscribedModsFolder(flow), "Clean subscribed mods failed");
                var listed = ToResult(Cache.UpdateUnmanagedCache(), "Update unmanaged cache failed");
                if (!cleaned.Success) return cleaned;
                return listed.Success ? result : listed;
            }
            finally
            {
                UnsetSync();
            }
        }

        private static bool IsSubscribedFolderName(string name) =>
            name.Split(ModIdVersionFoldernameDelimiter) is [var id, var version, ..] && TryParseInt(id, out _) && TryParseInt(version, out _);

        private static bool IsSameVersion(Mods.Mod a, Mods.Mod b) => a.ModId == b.ModId && a.Version == b.Version;

        private List<Mods.Mod> GetSubscribedRecords() => Cache.GetManaged().FindAll(mod => mod.LocalData is null or { LocalType: Mods.LocalType.Subscribed });

        /// <summary>Makes the device match the platform. A failure ends it early; the work done until then stays.</summary>
        private async Task<Result> DownstreamSync(FlowData flowData)
        {
            var flow = BeginFlow("Mods.DownstreamSync", flowData, LogLevel.L0_Info);
            var subscribed = await GetAllSubscribed(flow);
            if (!subscribed.Success) return new Result(subscribed);

            var records = GetSubscribedRecords();
            var missing = subscribed.Mods.FindAll(remote => remote.State == Mods.ModState.Published && !records.Exists(local => IsSameVersion(local, remote)));
            List<Mods.Mod> superseded = [];
            foreach (var local in records)
            {
                var remote = subscribed.Mods.Find(mod => IsSameVersion(local, mod));
                var mustRemoveWithdrawn = InternalContext.Platform == Platform.Xbox && remote?.State != Mods.ModState.Published;
                if (remote is null && missing.Exists(mod => mod.ModId == local.ModId)) superseded.Add(local);
                else if (remote is null || mustRemoveWithdrawn) RemoveVersion(local.ModId, local.Version);
                else if (await UpdateRecord(local, remote, flow) is { Success: false } failure) return failure;
            }

            foreach (var remote in missing)
            {
                var cached = await CacheSubscribedMod(remote.ModId, remote.Version, null, null);
                if (!cached.Success) return new Result(cached);

                // Removed after the download, so that an interruption leaves the player with the old version instead of none.
                foreach (var old in superseded.Where(mod => mod.ModId == remote.ModId && mod.Version != cached.Version)) RemoveVersion(old.ModId, old.Version);
            }

            return ToResult(StoreLocalChanges(false), "Save changes to disk failed");
        }

        /// <summary>Copies the platform's loadout states and, if the mod has changed, its texts and images.</summary>
        private async Task<Result> UpdateRecord(Mods.Mod local, Mods.Mod remote, FlowData flow)
        {
            local.Loadouts = remote.Loadouts;
            var isOutdated = remote.LatestUpdate > (local.LatestUpdate ?? DateTime.MinValue);
            if (isOutdated && await Refresh(local, remote.LatestUpdate, flow) is { Success: false } failure) return failure;

            // Old images are deleted only after the stored record has stopped referencing them.
            if (!Cache.Update(local).Success) Log($"Failed to update mod with modId {ToText(local.ModId)}", LogLevel.L2_Warning, flow);
            else if (isOutdated) DeleteUnlistedFiles(local.LocalData, flow);
            return Ok();
        }

        private async Task<Result> Refresh(Mods.Mod mod, DateTime? latestUpdate, FlowData flow)
        {
            var result = await RequireDetails(mod.ModId, GetModsPlatform(), null);
            if (result.Mod is not { } details) return new Result(result);

            var staging = ResetStagingFolder(mod, flow);
            var local = mod.LocalData ??= new() { FolderAbsolutePath = Cache.GetFolder(mod.ModId, mod.Version) };
            var images = await DownloadAllImages(details, staging, local.ContentFilename, flow);
            if (!images.Success) return new Result(images);

            var movedAll = Files.ListFiles(staging, out var files).Success;
            foreach (var file in files) movedAll &= WarnOnFailure(Files.Replace(file, Path.Combine(local.FolderAbsolutePath!, Path.GetFileName(file))), flow).Success;

            mod.DisplayName = details.DisplayName;
            mod.ShortDescription = details.ShortDescription;
            mod.LongDescription = details.LongDescription;
            mod.Size = details.Size;
            local.ThumbnailFilename = images.ThumbnailFilename;
            local.ScreenshotsFilenames = images.ScreenshotsFilenames;

            // Keeping the old time makes the next sync fetch the missing images.
            if (movedAll) mod.LatestUpdate = latestUpdate;
            return Ok();
        }

        private void DeleteUnlistedFiles(Mods.LocalData? local, FlowData flow)
        {
            // Without its name, the content file would be mistaken for an old image.
            if (local is not { ContentFilename: not null, FolderAbsolutePath: not null }) return;

            var listed = ModNames.Reserve(local.ContentFilename);
            listed.UnionWith(local.ScreenshotsFilenames ?? []);
            if (local.ThumbnailFilename is not null) listed.Add(local.ThumbnailFilename);

            Files.ListFiles(local.FolderAbsolutePath, out var files);
            foreach (var file in files.Where(file => !listed.Contains(Path.GetFileName(file)))) WarnOnFailure(Files.Delete(file), flow);
        }

        /// <summary>Makes the platform match the device: ends the subscriptions that the device lacks, and sends the state of loadout 0.</summary>
        private async Task<Result> UpstreamSync(FlowData flowData)
        {
            var flow = BeginFlow("Mods.UpstreamSync", flowData, LogLevel.L0_Info);

            // Every mod would look as if the player had removed it.
            if (!Cache.LoadStatus.Success) return ToResult(Cache.LoadStatus, "The local mods could not be read");

            var subscribed = await GetAllSubscribed(flow);
            var sentAll = true;
            foreach (var remote in subscribed.Mods)
            {
                // A mod whose "mod.json" is unreadable has no record, but was not removed either.
                if (Cache.Get(remote.ModId, remote.Version) is not null || Cache.HasMetadataFile(Cache.GetFolder(remote.ModId, remote.Version))) continue;

                // A request without a loadout would also end the subscriptions to other versions.
                foreach (var loadout in remote.Loadouts ?? []) sentAll &= (await MarkAsUnsubscribed(remote.ModId, loadout.LoadoutId, flow)).Success;
            }

            var records = GetSubscribedRecords();
            foreach (var mod in records)
            {
                if (mod.FindLoadout(DefaultLoadout) is not { } loadout) continue;
                var result = await (loadout.ModIsEnabled ? MarkAsEnabled(mod.ModId, DefaultLoadout, flow) : MarkAsDisabled(mod.ModId, DefaultLoadout, flow));
                sentAll &= result.Success;
            }

            sentAll &= (await PerformSetActivationOrder(GetActivations(records, DefaultLoadout), DefaultLoadout, flow)).Success;

            // Without the list, a mod that was removed offline is still subscribed, and the next sync would bring it back.
            StoreLocalChanges(!sentAll || (!subscribed.Success && InternalContext.Cache.Mods.HasLocalChanges));
            return Ok();
        }

        /// <summary>Deletes everything in "Subscribed" that is not a mod's folder, such as the remains of failed downloads.</summary>
        private FileIO.FileIOStatus CleanSubscribedModsFolder(FlowData flowData)
        {
            var flow = BeginFlow("Mods.CleanSubscribedModsFolder", flowData, LogLevel.L0_Info);
            var root = SubscribedPath(null);
            if (Files.ListDirectories(root, out var folders) is { Success: false } failure) return failure;
            foreach (var folder in folders.Where(folder => !IsSubscribedFolderName(Path.GetFileName(folder)) || !Cache.HasMetadataFile(folder)))
                WarnOnFailure(Files.DeleteDirectory(folder, recursive: true), flow);

            var status = Files.ListFiles(root, out var files);
            foreach (var file in files)
                if (WarnOnFailure(Files.Delete(file), flow) is { Success: false } undeleted) status = undeleted;
            return status;
        }
    }
}
