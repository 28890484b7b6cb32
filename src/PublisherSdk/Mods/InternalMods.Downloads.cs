/*
 * Downloads a mod's content file, screenshots and thumbnail and installs them as the mod's folder
 * with a cache record. Install drives the work: ResetStagingFolder clears the staging folder,
 * Download fills it, and MoveIntoPlace and AddRecord then run together under
 * InternalCache.CacheLock. Inside Download, the game data supplies the file extension, the content
 * comes first and the images follow. Expected failures travel upwards as failed results, and a
 * failed transfer empties the staging folder.
 */
using ZRQ.Network;

namespace ZRQ;

public static partial class SDK
{
    public sealed partial class InternalMods
    {
        private static T NoDownloadLocation<T>() where T : Result, new() => Fail<T>(Error.InternalError.InternalError, "Could not create proper download location");

        /// <summary>
        /// "Castle" with "zip" gives "Castle.zip", and with a null or blank extension stays
        /// "Castle". A null or empty name comes back unchanged, so that no bare ".zip" can arise.
        /// </summary>
        private static string? GetModContentFileName(string? modName, string? fileExtension) =>
            string.IsNullOrEmpty(modName) || string.IsNullOrWhiteSpace(fileExtension) ? modName : $"{modName}.{fileExtension}";

        /// <summary>
        /// Downloads a mod into the staging folder, swaps that into place and writes the record. The record commits the change: until
        /// it exists, a failure or the next start moves a replaced folder back.
        /// </summary>
        private async Task<Result> Install(Mods.ModDetails mod, Mods.Loadout loadout, string folder, FlowData? flow)
        {
            var staging = ResetStagingFolder(mod, flow);
            var download = await Download(mod, staging, flow);
            // Up to here only the staging folder was touched, so a failed download leaves an
            // installed version as it was.
            if (!download.Success) return new Result(download);

            // The slow download runs before the lock, which could not contain an await anyway.
            // Inside it, swap and record are one step for other holders of the lock, so they do
            // not meet a new folder without its record.
            lock (InternalCache.CacheLock)
            {
                var result = ToResult(MoveIntoPlace(staging, folder), "Could not rename the temporary mod folder");
                if (result.Success) result = AddRecord(mod, loadout, download);
                // Runs after success and failure alike, and only after AddRecord, because the
                // record decides what becomes of the replaced folder.
                Cache.FinishReplacement(folder);
                return result;
            }
        }

        private FileIO.FileIOStatus MoveIntoPlace(string staging, string folder)
        {
            // Settles a replacement that was interrupted earlier, whose leftover folder could
            // otherwise be in the way of the move below.
            Cache.FinishReplacement(folder);
            var status = Files.Move(folder, InternalCache.GetReplacedFolder(folder));
            // The staging folder moves only if the old folder is out of the way; otherwise the
            // first error is returned and the old folder keeps its place.
            return status.Success ? Files.Move(staging, folder) : status;
        }

        private Result AddRecord(Mods.ModDetails mod, Mods.Loadout loadout, _Result.Download download)
        {
            // The file names come from the download and not from the mod, because local names may
            // have been changed to make them unique. LatestUpdate is the device's time of
            // installation in UTC.
            var status = Cache.Add(new Mods.Mod
            {
                ModId = mod.ModId,
                Version = mod.Version,
                DisplayName = mod.DisplayName,
                ShortDescription = mod.ShortDescription,
                LongDescription = mod.LongDescription,
                Size = mod.Size,
                LatestUpdate = DateTime.UtcNow,
                Loadouts = [loadout],
                LocalData = new()
                {
                    LocalType = Mods.LocalType.Subscribed,
                    ContentFilename = download.ContentFilename,
                    ThumbnailFilename = download.ThumbnailFilename,
                    ScreenshotsFilenames = download.ScreenshotsFilenames,
                },
            });

            // A sync deletes the folder for lack of "mod.json". A record left in memory would then keep the mod from being downloaded again.
            if (!status.Success) Cache.Remove(mod.ModId, mod.Version, null);
            return ToResult(status, "Adding mod to cache failed");
        }

        /// <summary>Deletes the leftovers of an interrupted download and returns the staging folder's path.</summary>
        private string ResetStagingFolder(Mods.Mod mod, FlowData? flow)
        {
            // Without a folder name there is nowhere to download to. This throws, whereas failures
            // of the network and the disk come back as results.
            var name = Cache.GetModFolderName(mod.ModId, mod.Version, null, tempFolder: true) ?? throw new ArgumentException("The mod has no valid version.", nameof(mod));
            var staging = SubscribedPath(name);
            // A failed deletion only gives a warning, and the download then goes on in the folder
            // as it is.
            WarnOnFailure(Files.DeleteDirectory(staging, recursive: true), flow);
            return staging;
        }

        private async Task<_Result.Download> Download(Mods.ModDetails mod, string staging, FlowData? flowData)
        {
            var flow = BeginFlow("Mods.Download", flowData, LogLevel.L0_Info);
            var game = await GetGameData(flow);
            if (!game.Success) return CastResult<_Result.Download>(game);

            var remoteName = GetModContentFileName(mod.Name, game.Extension);
            // The name comes from the platform and becomes part of a local path and a URL, so
            // anything that is not a plain file name stops here, before a file is created.
            if (!ModNames.IsFileName(remoteName)) return NoDownloadLocation<_Result.Download>();

            // The local name avoids the reserved names and may differ from the remote one: the URL
            // is built with remoteName, the file on disk with localName.
            var localName = ModNames.TakeUnique(remoteName, ModNames.Reserve());
            var transfer = new TransferStatus(ETransferType.Download, ETransferServiceType.Mods, ToText(mod.ModId));
            var content = await DownloadContent(mod, remoteName, Path.Combine(staging, localName), transfer, flow);
            var result = content.Success ? await DownloadAllImages(mod, staging, localName, flow) : CastResult<_Result.Download>(content);
            if (result.Success) return result;

            // The images have no transfer status of their own, so a failed image also has to mark
            // the content's transfer as failed.
            transfer.State = ETransferState.Failed;
            CleanUpDownloads(staging, flow);
            return result;
        }

        private async Task<Result> DownloadContent(Mods.ModDetails mod, string remoteName, string path, TransferStatus transfer, FlowData flowData)
        {
            var flow = BeginFlow("Mods.DownloadContent", flowData, LogLevel.L0_Info);
            var address = await GetDownloadUrl(mod.RepositoryPath, flow);
            // For a Url U, version 1.2 and the name "My Mod.zip", the address is
            // U/1.2/complete/My%20Mod.zip. Without the escaping, a "#" or "?" in the name would
            // cut the path short.
            return address.Success
                ? await PerformDownload($"{address.Url}/{mod.Version}/complete/{Uri.EscapeDataString(remoteName)}", path, transfer, flow)
                : address;
        }

        /// <summary>Downloads the screenshots and the thumbnail at once, under names that differ from each other and from the mod's other files.</summary>
        private async Task<_Result.Download> DownloadAllImages(Mods.ModDetails mod, string staging, string? contentFilename, FlowData flow)
        {
            var taken = ModNames.Reserve(contentFilename);
            List<Task<Result>> downloads = [];
            // Screenshots without an image are dropped, and a URL that occurs twice is downloaded
            // once.
            var screenshots = (mod.Screenshots ?? []).Select(screenshot => screenshot.Image).OfType<string>().Distinct();
            // Building this object starts the downloads: the spread runs DownloadImage for each
            // screenshot, then the thumbnail follows. Names are taken one after another, so the
            // set of taken names needs no lock. Success is provisional until the downloads have
            // been awaited below.
            var result = new _Result.Download
            {
                Success = true,
                ContentFilename = contentFilename,
                ScreenshotsFilenames = [.. screenshots.Select(DownloadImage)],
                ThumbnailFilename = string.IsNullOrEmpty(mod.ThumbnailPath) ? null : DownloadImage(mod.ThumbnailPath),
            };
            // WhenAll waits for all the downloads even if one fails, so none is still writing when
            // the caller empties the staging folder. Of several failures, the one started first is
            // returned.
            return Array.Find(await Task.WhenAll(downloads), download => !download.Success) is { } failure ? CastResult<_Result.Download>(failure) : result;

            string DownloadImage(string url)
            {
                var name = ModNames.TakeUnique(ModNames.FromUrl(url), taken);
                downloads.Add(PerformDownload(url, Path.Combine(staging, name), null, BeginFlow("Mods.DownloadImage", flow, LogLevel.L0_Info)));
                return name;
            }
        }

        private async Task<_Result.DownloadUrl> GetDownloadUrl(string? repositoryPath, FlowData flowData)
        {
            var flow = BeginFlow("Mods.GetDownloadUrl", flowData, LogLevel.L0_Info);
            var request = SessionRequest(HTTP.RESTMethod.GET, "patch/repo", flow);
            // Segments are added one by one, without the outer slashes: "/a/b/" gives "a" and "b".
            // A null path gives a single empty segment.
            foreach (var segment in (repositoryPath ?? "").Trim('/').Split('/')) request.AddSegmentToPath(segment);

            var (result, reply) = await Send<_Result.DownloadUrl, _Response._GetDownloadUrl>(request, flow);
            // The reply must have append, but only prepend goes into Url. Its outer slashes are
            // cut because DownloadContent puts its own slash after it.
            if (reply?.append is not null) result.Url = reply.prepend?.Trim('/');
            return result;
        }

        /// <summary>Streams a URL into a file. The host is not necessarily the platform's, so the session is never sent.</summary>
        private async Task<Result> PerformDownload(string url, string path, TransferStatus? transfer, FlowData flowData)
        {
            var flow = BeginFlow("Mods.PerformDownload", flowData, LogLevel.L0_Info);
            if (!IsDownloadAddress(url)) return Fail(Error.InvalidNetworkResponse.UnexpectedResponseError, $"Malformed URL for repository path: \"{url}\"");

            try
            {
                // The lock on the path lasts for the whole transfer, and the file is closed before
                // it is released, so two downloads to the same path do not write at the same time.
                return await InternalContext.DiskFileLocks.RunLocked(path, async () =>
                {
                    await using var file = Files.CreateWriteStream(path, flow);
                    var handler = new DownloadChunkHandler(transfer, ChunkSize, file);
                    return await Send(Request(flow).SetHostType(HostType.None).SetPath(url).SetContentType(HTTP.ContentType.OctetStream).SetChunkHandler(handler), flow);
                });
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // Denied access is tested first, then a full disk, and FileIOError covers the
                // remaining IOExceptions. Exceptions of other types are not caught here and reach
                // the caller.
                var subCategory = exception is UnauthorizedAccessException ? Error.InternalError.DiskPermissionError
                    : FileIO.IsDiskFull(exception) ? Error.InternalError.DiskFullError
                    : Error.InternalError.FileIOError;
                return Fail<Result>(subCategory, $"Could not create {path}", exception.Message);
            }
        }

        /// <summary>Plain HTTP is for a platform on this machine only; a remote one must not make the SDK call local servers with it.</summary>
        private bool IsDownloadAddress(string url)
        {
            if (!Uri.TryCreate(url, UriKind.Absolute, out var address) || !HTTP.IsAllowedAddress(address)) return false;
            // HTTPS is enough by itself. Any other allowed scheme depends on the platform's own
            // host and not on the URL's: with the platform on localhost a plain HTTP URL passes,
            // with a remote platform the same URL is refused.
            return address.Scheme == Uri.UriSchemeHttps
                || (Uri.TryCreate(InternalContext.GetHostname(HostType.Default), UriKind.Absolute, out var platform) && platform.IsLoopback);
        }

        /// <summary>Empties the staging folder; the next sync removes it.</summary>
        private void CleanUpDownloads(string staging, FlowData flow)
        {
            // Problems here are only warnings, so the caller still returns the error that made the
            // download fail.
            WarnOnFailure(Files.ListFiles(staging, out var files), flow);
            foreach (var file in files) WarnOnFailure(Files.Delete(file), flow);
        }
    }
}
