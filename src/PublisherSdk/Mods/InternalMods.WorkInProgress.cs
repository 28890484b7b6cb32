namespace ZRQ;

public static partial class SDK
{
    public sealed partial class InternalMods
    {
        public Mods.Result.Register RegisterWIP(string? displayName, string? shortDescription, string? longDescription, ulong size)
        {
            BeginFlow("Mods.RegisterWIP", null);
            var guid = Guid.NewGuid().ToString();
            var status = Cache.Add(new Mods.Mod
            {
                Name = guid,
                DisplayName = displayName,
                ShortDescription = shortDescription,
                LongDescription = longDescription,
                Size = size,
                Loadouts = [new() { LoadoutId = DefaultLoadout, ModIsEnabled = true, ActivationOrder = -1 }],
                LocalData = new() { LocalType = Mods.LocalType.WorkInProgress, ScreenshotsFilenames = [] },
            });
            if (status.Success) return new() { Success = true, Guid = guid, Path = Cache.GetFolder(0, null, guid) };

            // The caller does not get the GUID, so the mod must not be listed.
            RemoveWorkInProgress(guid);
            return CastResult<Mods.Result.Register>(ToResult(status, "Register WIP mod failed write to disk"));
        }

        public Result UpdateWorkInProgress(
            string guid, string? displayName, string? contentFilename, string? shortDescription, string? longDescription, ulong size,
            string? thumbnailFilename, List<string>? screenshotsFilenames)
        {
            BeginFlow("Mods.UpdateWorkInProgress", null);
            lock (InternalCache.CacheLock)
            {
                if (Cache.Get(0, null, guid) is not { } mod)
                {
                    Cache.WarnNotRegistered(guid);
                    return Ok();
                }

                if (CheckFileNames(new ModFiles(contentFilename, thumbnailFilename, screenshotsFilenames)) is { Success: false } invalid) return invalid;

                mod.DisplayName = displayName ?? mod.DisplayName;
                mod.ShortDescription = shortDescription ?? mod.ShortDescription;
                mod.LongDescription = longDescription ?? mod.LongDescription;
                if (size != 0) mod.Size = size;
                mod.LocalData = new()
                {
                    LocalType = Mods.LocalType.WorkInProgress,
                    ContentFilename = contentFilename,
                    ThumbnailFilename = thumbnailFilename,
                    ScreenshotsFilenames = screenshotsFilenames,
                };
                return ToResult(Cache.Update(mod), "Update WIP mod failed write change to disk");
            }
        }

        public Result UnregisterWIP(string guid, FlowData? flowData)
        {
            BeginFlow("Mods.UnregisterWIP", flowData);
            return ToResult(RemoveWorkInProgress(guid), "File operation error");
        }

        private FileIO.FileIOStatus RemoveWorkInProgress(string guid)
        {
            var removed = Cache.Remove(0, null, guid);
            if (Cache.GetFolder(0, null, guid) is not { } folder) return removed;

            var deleted = Files.DeleteDirectory(folder, recursive: true);
            return removed.Success ? deleted : removed;
        }
    }
}
