using static ZRQ.Network.HTTP.RESTMethod;

namespace ZRQ;

public static partial class SDK
{
    public sealed partial class InternalMods
    {
        private const string SubscriptionsPath = "mods/installed";

        public async Task<Result> Subscribe(int modId, string? version, int? loadoutId, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.Subscribe", flowData);
            if (!InternalContext.LoggedIn) return NotLoggedIn("subscribe to a mod");

            InternalContext.HTTP.RemoveOngoingTransfer(ETransferType.Download, ETransferServiceType.Mods, ToText(modId));
            var result = await MarkAsSubscribed(modId, version, loadoutId, flow);
            if (result.Success) result = await MarkAsEnabled(modId, loadoutId, flow);
            if (!result.Success) return result;

            var cached = await CacheSubscribedMod(modId, version, loadoutId, flow);
            if (!cached.Success) return new Result(cached);

            // A loadout holds one version of a mod. Offline, the game would otherwise load both this one and the previous.
            lock (InternalCache.CacheLock)
                return ToResult(CleanSubscribedMod(modId, loadoutId ?? DefaultLoadout, flow, keptVersion: cached.Version), "Update cached loadout data failed");
        }

        public async Task<Result> Unsubscribe(int modId, int? loadoutId, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.Unsubscribe", flowData);
            var remote = await MarkAsUnsubscribed(modId, loadoutId, flow);
            lock (InternalCache.CacheLock)
            {
                var loadout = loadoutId ?? DefaultLoadout;
                if (Cache.GetModInLoadout(modId, loadout) is null) return Fail(Error.NotFound.NoMod, NotInLoadout(modId, loadout));

                if (!remote.Success) StoreLocalChanges(true);
                return ToResult(CleanSubscribedMod(modId, loadoutId, flow), "Removing unsubscribed mod from disk failed");
            }
        }

        /// <summary>Returns one mod per subscribed version, each with its loadouts.</summary>
        private async Task<_Result.ListSubscribed> GetAllSubscribed(FlowData? flowData)
        {
            var flow = BeginFlow("Mods.GetAllSubscribed", flowData);
            if (!InternalContext.LoggedIn) return NotLoggedIn<_Result.ListSubscribed>("get all subscribed");

            var request = SessionRequest(GET, SubscriptionsPath, flow)
                .AddParameterToPath("game", InternalContext.Namespace).AddParameterToPath("os", GetModsPlatform()).AddParameterToPath("arch", AnyArchitecture);
            var (result, reply) = await Send<_Result.ListSubscribed, _Response._Subscribed>(request, flow);
            if (reply is null) return result;

            // Reading this as "no subscriptions" would make a sync delete every mod.
            if (reply.mods is null) return Fail<_Result.ListSubscribed>(Error.InvalidNetworkResponse.UnexpectedResponseError, "The response has no list of mods");

            foreach (var rows in reply.mods.OfType<_Response._Subscribed._Mod>().GroupBy(row => (ParseModId(row.modId), row.preferredVersion)))
            {
                var first = rows.First();
                result.Mods.Add(Fill(first, flow, new Mods.Mod
                {
                    Version = first.preferredVersion,
                    LatestVersion = first.latestVersion,
                    LatestUpdate = ParseDateTime(first.latestUpdate, "Mods.GetAllSubscribed", "latestUpdate", flow),
                    Loadouts = [.. rows.Select(ToLoadout)],
                }));
            }
            return result;

            static Mods.Loadout ToLoadout(_Response._Subscribed._Mod row) => new()
            {
                LoadoutId = row.activationSetId,
                Name = row.activationSetName ?? "",
                ModIsEnabled = row.enabled,
                ActivationOrder = row.activationOrder,
                SubscribedDate = ParseOptionalTime(row.installed),
            };
        }

        private Task<Result> MarkAsSubscribed(int modId, string? version, int? loadoutId, FlowData flowData)
        {
            var flow = BeginFlow("Mods.MarkAsSubscribed", flowData, LogLevel.L0_Info);
            var request = SessionRequest(POST, SubscriptionsPath, flow)
                .AddParameterToPath("modId", ToText(modId)).AddParameterToPath("version", version).AddParameterToPath("activationSetId", ToText(loadoutId));
            return Send(request, flow);
        }

        private async Task<Result> MarkAsUnsubscribed(int modId, int? loadoutId, FlowData flowData)
        {
            var flow = BeginFlow("Mods.MarkAsUnsubscribed", flowData, LogLevel.L0_Info);
            if (!InternalContext.LoggedIn) return NotLoggedIn("unsubscribe from a mod");

            var request = SessionRequest(DELETE, SubscriptionsPath, flow)
                .AddParameterToPath("modId", ToText(modId)).AddParameterToPath("activationSetId", ToText(loadoutId));
            return await Send(request, flow);
        }

        /// <summary>Downloads a version unless the device has it, and adds it to the loadout.</summary>
        private async Task<_Result.Cached> CacheSubscribedMod(int modId, string? version, int? loadoutId, FlowData? flow)
        {
            var details = await RequireDetails(modId, GetModsPlatform(), flow);
            if (details.Mod is not { } mod) return CastResult<_Result.Cached>(details);

            mod.ModId = modId;
            if (!string.IsNullOrWhiteSpace(version)) mod.Version = version;
            if (string.IsNullOrWhiteSpace(mod.Version))
                return Fail<_Result.Cached>(Error.InvalidNetworkResponse.ModDownloadFailedError, "Failed finding current version");
            if (Cache.GetFolder(modId, mod.Version) is not { } folder) return NoDownloadLocation<_Result.Cached>();

            // Overlapping calls would share the staging folder. The lock has its own key, because moving the folder locks its path.
            var loadout = new Mods.Loadout { LoadoutId = loadoutId ?? DefaultLoadout, ModIsEnabled = true };
            var result = CastResult<_Result.Cached>(await InternalContext.DiskFileLocks.RunLocked(
                folder + ".install", async () => AddLoadout(mod, loadout) ?? await Install(mod, loadout, folder, flow)));
            result.Version = mod.Version;
            return result;
        }

        /// <summary>Returns null if the device does not have this version.</summary>
        private Result? AddLoadout(Mods.Mod mod, Mods.Loadout loadout)
        {
            lock (InternalCache.CacheLock)
            {
                if (Cache.Get(mod.ModId, mod.Version) is not { } cached) return null;
                if (cached.FindLoadout(loadout.LoadoutId) is not null) return Ok();

                cached.Loadouts = [loadout];
                return ToResult(Cache.Update(cached), "Update cached loadout data failed");
            }
        }

        /// <summary>Removes the mod from one loadout or from all, and deletes the versions that no loadout uses any more.</summary>
        private FileIO.FileIOStatus CleanSubscribedMod(int modId, int? loadoutId, FlowData flow, string? keptVersion = null)
        {
            var result = Files.ListDirectories(SubscribedPath(null), out var folders);
            foreach (var name in folders.Select(Path.GetFileName).OfType<string>().Where(name => name.StartsWith(ToText(modId), StringComparison.Ordinal)))
            {
                if (name.Split(ModIdVersionFoldernameDelimiter) is not [var id, var version] || !ModNames.IsVersion(version))
                    Log($"Skipped deleting folder {name} due to invalid subscribed folder name", LogLevel.L1_Debug, flow);
                else if (id == ToText(modId) && version != keptVersion && CleanVersion(version, name) is { Success: false } failure)
                    result = failure;
            }
            return result;

            FileIO.FileIOStatus? CleanVersion(string version, string folderName)
            {
                if (loadoutId is not { } loadout) return RemoveVersion(modId, version);
                if (Cache.Get(modId, version) is not { } mod)
                {
                    Log($"Could not find metadata to determine loadouts, skipped deleting folder: {folderName}", LogLevel.L1_Debug, flow);
                    return null;
                }

                if (mod.Loadouts?.Exists(other => other.LoadoutId != loadout) != true) return RemoveVersion(modId, version);

                Log($"Removed loadout from metadata, but skipped deleting folder {folderName} since version exist in at least one other loadout", LogLevel.L0_Info, flow);
                return mod.FindLoadout(loadout) is null ? null : Cache.Update(mod, [loadout]);
            }
        }

        /// <summary>Deletes the record first, so that a half-deleted folder is never taken for a mod.</summary>
        private FileIO.FileIOStatus RemoveVersion(int modId, string? version)
        {
            var status = Cache.Remove(modId, version, null);
            if (status.Success && Cache.GetFolder(modId, version) is { } folder) Files.DeleteDirectory(folder, recursive: true);
            return status;
        }
    }
}
