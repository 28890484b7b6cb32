/*
 * Publishes, updates and removes mods in the backend, either from paths given by the caller or
 * from a work-in-progress mod in the cache. Publishing and updating check the login, transfer the
 * files and only then send the request that lists them by name, so a failed upload ends the
 * operation before the catalogue changes. Files are stored under the mod's backend name, which is
 * a new GUID, the work-in-progress GUID or the name found in the mod's details. Steps pass a
 * Result along, and the first failure is cast to the caller's result type.
 */
using ZRQ.Network;
using static ZRQ.Network.HTTP.RESTMethod;

namespace ZRQ;

public static partial class SDK
{
    public sealed partial class InternalMods
    {
        /// <summary>
        /// Each step runs only while the result is still a success, so the first failure is what
        /// the caller sees. The local cache is not involved.
        /// </summary>
        public async Task<Mods.Result.Publish> Publish(
            string displayName, string? shortDescription, string? longDescription, ModFiles paths, Listing listing, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.Publish", flowData);
            // The files are uploaded under this name before the mod exists, and the later request
            // refers to them by it. It is new on each call, so a repeated attempt does not share a
            // path with an earlier one.
            var modName = Guid.NewGuid().ToString();
            var result = InternalContext.LoggedIn ? await CheckSocialProfileName() : NotLoggedIn("publish a mod");
            if (result.Success && string.IsNullOrEmpty(paths.Content)) result = UploadsFailed();
            if (result.Success) result = await UploadAll(modName, paths, flow);
            if (!result.Success) return CastResult<Mods.Result.Publish>(result);

            var mod = new Mods.Mod { DisplayName = displayName, ShortDescription = shortDescription, LongDescription = longDescription };
            // Uploads use only the last part of a path, so the request must list the files by that
            // same part.
            return await PerformPublish(modName, mod, paths.Select(Path.GetFileName), listing, flow);
        }

        /// <summary>
        /// The cached mod is a copy, and the cache lock is not held during the uploads; StoreModId
        /// deals with changes made meanwhile.
        /// </summary>
        public async Task<Mods.Result.Publish> PublishWIP(string wipGuid, Listing listing, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.PublishWIP", flowData);
            var ready = InternalContext.LoggedIn ? await CheckSocialProfileName() : NotLoggedIn("publish a WIP mod");
            if (!ready.Success) return CastResult<Mods.Result.Publish>(ready);
            // The GUID alone identifies the mod. The pattern also rejects a record without local
            // data or folder, since there would be nothing to upload.
            if (Cache.Get(0, null, wipGuid) is not { LocalData: { FolderAbsolutePath: { } folder } local } mod)
                return Fail<Mods.Result.Publish>(Error.NotFound.NoMod, $"The wip Guid {wipGuid} does not exist in the cache");

            var names = new ModFiles(local.ContentFilename, local.ThumbnailFilename, local.ScreenshotsFilenames);
            // Must come before the names are joined to the folder below, because a joined path no
            // longer shows whether the name was plain.
            ready = CheckFileNames(names);
            if (ready.Success) ready = await UploadAll(wipGuid, names.Select(name => Path.Combine(folder, name)), flow);
            if (!ready.Success) return CastResult<Mods.Result.Publish>(ready);

            var result = await PerformPublish(wipGuid, mod, names, listing, flow);
            // The mod is already published at this point. If its id cannot be saved the call
            // reports a failure, yet ModId stays set in the result so that the caller can still
            // learn it.
            if (result.Success && StoreModId(mod, result.ModId) is { Success: false } failure)
            {
                result.Success = false;
                result.Error = failure.Error;
            }
            return result;
        }

        public async Task<Mods.Result.PublishUpdate> PublishUpdate(
            int modId, string? shortDescription, string? longDescription, ModFiles paths, List<string>? screenshotsToRemove, string? changeLog,
            Listing listing, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.PublishUpdate", flowData);
            if (!InternalContext.LoggedIn) return NotLoggedIn<Mods.Result.PublishUpdate>("update a mod");

            // The caller knows only the id, but the files lie under the mod's backend name, which
            // the details supply.
            var details = await RequireDetails(modId, listing.Os, flow);
            if (!details.Success) return CastResult<Mods.Result.PublishUpdate>(details);

            var modName = details.Mod?.Name;
            foreach (var deletion in await DeleteScreenshots(modName, screenshotsToRemove, flow))
            {
                // A screenshot that could not be deleted does not stop this update, unlike in
                // PublishUpdateWIP, where the first such failure ends it.
                if (!deletion.Success) Log("Delete file failed", LogLevel.L2_Warning, flow);
            }

            if (await UploadAll(modName, paths, flow) is { Success: false } failure) return CastResult<Mods.Result.PublishUpdate>(failure);

            // An update sends no display name, so only the id and the descriptions are filled in.
            var mod = new Mods.Mod { ModId = modId, ShortDescription = shortDescription, LongDescription = longDescription };
            return await PerformUpdate(mod, paths.Select(Path.GetFileName), screenshotsToRemove, changeLog, listing, flow);
        }

        /// <summary>
        /// The mod must have been published before, as the request takes its id from the cached
        /// record.
        /// </summary>
        public async Task<Mods.Result.PublishUpdate> PublishUpdateWIP(
            string wipGuid, bool updateContent, bool updateThumbnail, List<string>? screenshotsToAdd, List<string>? screenshotsToRemove, string? changeLog,
            Listing listing, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.PublishUpdateWIP", flowData);
            if (!InternalContext.LoggedIn) return NotLoggedIn<Mods.Result.PublishUpdate>("update a wip mod");
            if (Cache.Get(0, null, wipGuid) is not { LocalData: { FolderAbsolutePath: { } folder } local } mod)
                return Fail<Mods.Result.PublishUpdate>(Error.NotFound.NoMod, $"The wip Guid {wipGuid} does not exist");

            // A part whose flag is false becomes null and is neither uploaded nor listed. The
            // screenshots to add are names of files in the mod's folder.
            var names = new ModFiles(updateContent ? local.ContentFilename : null, updateThumbnail ? local.ThumbnailFilename : null, screenshotsToAdd);
            var result = CheckFileNames(names);
            // All deletions have ended before the first failure is picked. Find gives null if
            // there is none, and the earlier success is kept.
            if (result.Success) result = Array.Find(await DeleteScreenshots(wipGuid, screenshotsToRemove, flow), deletion => !deletion.Success) ?? result;
            if (result.Success) result = await UploadAll(wipGuid, names.Select(name => Path.Combine(folder, name)), flow);
            return result.Success
                ? await PerformUpdate(mod, names, screenshotsToRemove, changeLog, listing, flow)
                : CastResult<Mods.Result.PublishUpdate>(result);
        }

        /// <summary>
        /// Affects the backend only; a cached record and its stored id remain.
        /// </summary>
        public async Task<Result> Unpublish(int modId, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.Unpublish", flowData);
            if (!InternalContext.LoggedIn) return NotLoggedIn("remove the mod");
            return await Send(SessionRequest(POST, "mods/delete", flow).SetBody(new _Request._Unpublish(ToText(modId))), flow);
        }

        private static Result UploadsFailed() => Fail(Error.InternalError.InternalError, "Couldn't upload all files to the backend");

        /// <summary>Keeps names that are joined to a mod's folder inside it; otherwise an edited "mod.json" could publish any file.</summary>
        private static Result CheckFileNames(ModFiles names) => names.All.Find(file => !ModNames.IsFileName(file.Path)) is { Path: { } name }
            ? Fail(Error.InvalidInput.InvalidFormat, $"'{name}' is not a plain file name")
            : Ok();

        /// <summary>
        /// The caller chooses how a dependency is identified, because publishing and updating
        /// differ in this. A null list becomes an empty one.
        /// </summary>
        private static List<_Request._PublishDependency> ToWire(List<Mods.ModDependency>? dependencies, Func<Mods.ModDependency, string?> identify) =>
            dependencies?.ConvertAll(dependency => new _Request._PublishDependency(Mods.GetDependencyType(dependency.Type), identify(dependency))) ?? [];

        private async Task<Result> CheckSocialProfileName()
        {
            var profiles = await InternalContext.InternalProfile.Get();
            // A failed request is passed on with its own error. Only a successful one without a
            // display name turns into NoProfile.
            return profiles.Success && string.IsNullOrEmpty(profiles.Social?.DisplayName)
                ? Fail(Error.NotFound.NoProfile, "No social profile exists for the account")
                : profiles;
        }

        private Result StoreModId(Mods.Mod published, int modId)
        {
            // The lock is re-entrant, so Get and Update can take it again. Holding it around both
            // keeps another thread from changing the record between the read and the write.
            lock (InternalCache.CacheLock)
            {
                // Read again, because the game may have changed the record during the upload.
                var mod = Cache.Get(0, null, published.Name) ?? published;
                // If the record has disappeared meanwhile, the earlier copy is used and Update
                // refuses it as unknown, which gives the failure below.
                mod.ModId = modId;
                return ToResult(
                    Cache.Update(mod),
                    "Published successfully, but setting ModId in cache failed. If this WIP mod is published again, it will create a new mod in the backend.");
            }
        }

        private async Task<Mods.Result.Publish> PerformPublish(string modName, Mods.Mod mod, ModFiles names, Listing listing, FlowData flowData)
        {
            var flow = BeginFlow("Mods.PerformPublish", flowData);
            // A DLC is identified by display name and any other dependency by its id as text, such
            // as "42".
            var dependencies = ToWire(listing.Dependencies, required => required.Type == Mods.DependencyType.Dlc ? required.DisplayName : ToText(required.Id));
            // A missing platform or background colour gets a default here. PerformUpdate sends
            // these as they are, null included.
            var body = new _Request._Publish(
                modName, mod.DisplayName, InternalContext.Namespace, listing.Os ?? GetModsPlatform(), AnyArchitecture, listing.RecommendedGameVersion,
                mod.ShortDescription, mod.LongDescription, listing.Tags, names.Content, names.Thumbnail, names.Screenshots,
                listing.BackgroundColor ?? "#000000", dependencies, listing.ForumLink);
            var (result, reply) = await Send<Mods.Result.Publish, _Response._Publish>(SessionRequest(POST, "mods/publish", flow).SetBody(body), flow);
            // Stays 0 if there is no reply, which is not a valid mod id.
            result.ModId = reply?.modId ?? 0;
            return result;
        }

        /// <summary>
        /// Expects the files to be uploaded already, since it sends only their names.
        /// </summary>
        private async Task<Mods.Result.PublishUpdate> PerformUpdate(
            Mods.Mod mod, ModFiles names, List<string>? screenshotsToRemove, string? changeLog, Listing listing, FlowData flowData)
        {
            var flow = BeginFlow("Mods.PerformUpdate", flowData);

            // Unlike the first publication, an update identifies required mods by display name.
            var body = new _Request._PublishUpdate(
                ToText(mod.ModId), listing.Os, AnyArchitecture, listing.RecommendedGameVersion, mod.ShortDescription, mod.LongDescription, listing.Tags,
                names.Content, names.Thumbnail, names.Screenshots, screenshotsToRemove, listing.BackgroundColor,
                ToWire(listing.Dependencies, required => required.DisplayName), changeLog, listing.ForumLink);
            var (result, reply) = await Send<Mods.Result.PublishUpdate, _Response._PublishUpdate>(SessionRequest(POST, "mods/publishUpdate", flow).SetBody(body), flow);
            // 0 means that no reply with a version was received.
            result.ModVersion = reply?.modVersion ?? 0;
            result.State = Mods.GetModState(reply?.state);
            return result;
        }

        private async Task<Result> UploadAll(string? modName, ModFiles paths, FlowData flow)
        {
            // Clears the entry of an earlier attempt before UploadFile creates one with the same
            // id. Only content files have such an entry.
            if (!string.IsNullOrEmpty(paths.Content))
                InternalContext.HTTP.RemoveOngoingTransfer(ETransferType.Upload, ETransferServiceType.Mods, GetTransferId(modName, paths.Content));

            // The files are sent concurrently, and a failure does not cancel the others, so some
            // may already be in the backend when this reports failure. UploadFile turns exceptions
            // from the transfer into results, which lets each one be logged below. With no files
            // the outcome is a success.
            var uploads = await Task.WhenAll(paths.All.ConvertAll(file => UploadFile(file.Type, modName, file.Path, flow)));
            var failures = Array.FindAll(uploads, upload => !upload.Success);

            // The result does not say which file failed or why.
            foreach (var failure in failures) Log(failure.Error?.Details ?? "", LogLevel.L3_Error, flow);
            return failures is [] ? Ok() : UploadsFailed();
        }

        private async Task<Result> UploadFile(Mods.FileType type, string? modName, string absolutePath, FlowData flowData)
        {
            var flow = BeginFlow("Mods.UploadFile", flowData);
            try
            {
                // The full path is the lock's key, so different spellings of one path share a
                // lock. It is held until the request ends, because the file is read while it is
                // being sent.
                return await InternalContext.DiskFileLocks.RunLocked(Path.GetFullPath(absolutePath), async () =>
                {
                    // A missing stream becomes an exception so that it takes the same way out as
                    // other file errors, through the catch below.
                    await using var file = Files.CreateReadStream(absolutePath, flow) ?? throw new FileNotFoundException($"'{absolutePath}' does not exist.");
                    // Only content reports progress; the other types pass null to the handler. The
                    // length is kept from going below 0 because a negative number would turn into
                    // a huge one when cast to ulong.
                    var transfer = type != Mods.FileType.Content
                        ? null
                        : new TransferStatus(ETransferType.Upload, ETransferServiceType.Mods, GetTransferId(modName, absolutePath)) { Size = (ulong)Math.Max(0, file.Length) };
                    var request = ContentRequest(PUT, type, modName, absolutePath, flow)
                        .SetContentType(HTTP.ContentType.OctetStream).SetChunkHandler(new UploadChunkHandler(transfer, ChunkSize, file));
                    // The await is needed here: returning the task directly would dispose the
                    // stream while the request still reads from it.
                    return await Send(request, flow);
                });
            }
            catch (Exception exception)
            {
                // Callers wait for several uploads at once and look at results, so an exception
                // has to become a failed one.
                Log(exception.Message, LogLevel.L3_Error, null);
                return Fail<Result>(Error.InternalError.FileIOError, $"Error during uploading {absolutePath}", exception.Message);
            }
        }

        /// <summary>
        /// Results come in the order of the names. A null list gives an empty array, which callers
        /// treat as nothing having failed.
        /// </summary>
        private Task<Result[]> DeleteScreenshots(string? modName, List<string>? names, FlowData flow) =>
            Task.WhenAll((names ?? []).Select(name => DeleteFile(Mods.FileType.Screenshot, modName, name, flow)));

        private Task<Result> DeleteFile(Mods.FileType type, string? modName, string filePath, FlowData flowData)
        {
            var flow = BeginFlow("Mods.DeleteFile", flowData);
            return Send(ContentRequest(DELETE, type, modName, filePath, flow), flow);
        }

        /// <summary>
        /// Upload and deletion build the path here, so both address the same file: namespace, mod
        /// name, file type, file name. Folders are dropped, so "a/1.png" and "b/1.png" of one type
        /// would share a path and names must differ within a type.
        /// </summary>
        private _RequestBuilder ContentRequest(HTTP.RESTMethod method, Mods.FileType type, string? modName, string filePath, FlowData flow) =>
            SessionRequest(method, "mods/content", flow)
                .AddNamespaceToPath().AddSegmentToPath(modName).AddSegmentToPath(Mods.GetFileType(type)).AddSegmentToPath(Path.GetFileName(filePath));

        /// <summary>
        /// A full path and a bare file name give the same id, which lets the entry be found
        /// whichever of the two is at hand.
        /// </summary>
        private string GetTransferId(string? modName, string contentPath) => $"{InternalContext.Namespace}/{modName}/content/{Path.GetFileName(contentPath)}";

        /// <summary>The catalogue data that every kind of publication takes from its caller.</summary>
        public sealed record Listing(
            string? RecommendedGameVersion, string? Os, List<string>? Tags, string? BackgroundColor, List<Mods.ModDependency>? Dependencies, string? ForumLink);

        /// <summary>The files of a publication, as paths or as names. A null or empty one is not sent.</summary>
        public sealed class ModFiles(string? content, string? thumbnail, List<string>? screenshots)
        {
            /// <summary>
            /// Turning "" into null here lets the rest of the class test for null alone.
            /// </summary>
            public string? Content { get; } = content is "" ? null : content;
            public string? Thumbnail { get; } = thumbnail is "" ? null : thumbnail;
            /// <summary>
            /// FindAll builds a new list, so later changes to the caller's list have no effect. A
            /// null list stays null.
            /// </summary>
            public List<string>? Screenshots { get; } = screenshots?.FindAll(screenshot => !string.IsNullOrEmpty(screenshot));

            public List<(Mods.FileType Type, string Path)> All
            {
                get
                {
                    // ConvertAll creates a new list on each call, so the insertions below do not
                    // alter Screenshots. With thumbnail t.png, screenshots 1.png and 2.png and
                    // content c.zip the order is t.png, 1.png, 2.png, c.zip.
                    var all = Screenshots?.ConvertAll(screenshot => (Mods.FileType.Screenshot, screenshot)) ?? [];
                    if (Thumbnail is not null) all.Insert(0, (Mods.FileType.Thumbnail, Thumbnail));
                    if (Content is not null) all.Add((Mods.FileType.Content, Content));
                    return all;
                }
            }

            /// <summary>
            /// Used both to join names to a folder and to cut paths down to names. An entry that
            /// converts to null or "" is dropped, and a null screenshot list comes back as an empty
            /// one.
            /// </summary>
            public ModFiles Select(Func<string, string?> convert) =>
                new(Content is null ? null : convert(Content), Thumbnail is null ? null : convert(Thumbnail), [.. (Screenshots ?? []).Select(convert).OfType<string>()]);
        }
    }
}
