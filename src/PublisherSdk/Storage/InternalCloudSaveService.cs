/*
 * Lists, uploads, downloads and deletes the player's stored files through HTTP requests. An
 * operation checks the login and its paths, builds a request with the namespace and the auth
 * header, sends it, and turns the reply into a result through Parse and GetResultObject. Uploads
 * and downloads stream the file in chunks while they hold a lock on the local path, and an
 * exception thrown in that block becomes a failed result in FileFailure. The constructor stores
 * the service in context.InternalDataStorage, so that object has to be in the context first.
 */
using System.Security;
using ZRQ.Network;
using Entry = ZRQ.SDK.DataStorage.CloudSaveService.Entry;
using Results = ZRQ.SDK.DataStorage.CloudSaveService.Result;

namespace ZRQ;

public static partial class SDK
{
    public sealed partial class InternalDataStorage
    {
        /// <summary>Implements <see cref="DataStorage.CloudSaveService"/>. A transfer holds the lock of its local path from start to end.</summary>
        public sealed class InternalCloudSaveService : InternalService
        {
            private const string Folder = "storage/blob/v2";

            public InternalCloudSaveService(InternalContext context) : base("DataStorage.CloudSave", context) =>
                context.InternalDataStorage.InternalCloudSave = this;

            private int ChunkSize => InternalContext.Config.ChunkSize ?? minRecommendedChunkSize;

            public async Task<Results.ListEntries> ListEntries(FlowData? flowData = null)
            {
                if (!InternalContext.LoggedIn) return NotLoggedIn<Results.ListEntries>("retrieve a list of cloud saves");
                var flow = Begin("ListEntries", flowData);

                var reply = Parse<_List>(await Request(flow).SetPath($"{Folder}/list").AddNamespaceToPath().SetAuthHeader().Send(), flow);
                var result = reply.GetResultObject<Results.ListEntries>();
                // OfType drops null elements, and a reply without a body or a list counts as
                // empty. After a failure, Entries keeps its initial empty list.
                if (result.Success) result.Entries = [.. (reply.ParseResponse()?.list ?? []).OfType<_Entry>().Select(entry => ToEntry(entry, flow))];
                return result;
            }

            public Task<Results.Upload> Upload(string? relativePath, string? remotePath, bool @public = false, FlowData? flowData = null) =>
                PerformUpload(relativePath, remotePath, @public, Begin("Upload", flowData));

            /// <summary>
            /// Neither this method nor UpdateCloudEntry checks whether the remote file exists. Both
            /// end in the same PUT and differ only in the name of the outer flow, "Upload" or
            /// "Update".
            /// </summary>
            public Task<Results.Upload> AddCloudEntry(string? relativePath, string? remotePath, bool @public, FlowData? flowData = null) =>
                Upload(relativePath, remotePath, @public, flowData);

            public Task<Results.Upload> UpdateCloudEntry(string? relativePath, string? remotePath, bool @public, FlowData? flowData = null) =>
                PerformUpload(relativePath, remotePath, @public, Begin("Update", flowData));

            public async Task<Results.Download> Download(string? remotePath, string? relativePath, string? etag = null, FlowData? flowData = null)
            {
                var result = await PerformDownload(remotePath, relativePath, etag, Begin("Download", flowData));
                if (result.Success) result.RelativePath = relativePath;
                return result;
            }

            public Task<Result> Delete(string? remotePath, FlowData? flowData = null) => PerformDelete(remotePath, Begin("Delete", flowData));

            public Task<Result> Delete(IEnumerable<string?> remotePaths, FlowData? flowData = null)
            {
                Begin("Delete", flowData);
                // One failure does not stop the others: with three paths of which the second is
                // invalid, the first and third are still requested, and if they succeed the result
                // is the second's InvalidFormat. A failed result can thus follow real deletions.
                // An empty sequence sends nothing and succeeds.
                return Combine(remotePaths.Select(path => Delete(path)));
            }

            /// <summary>
            /// Only the path is used. Hash is not compared, so a file that has changed since it was
            /// listed is deleted too.
            /// </summary>
            public Task<Result> Delete(IEnumerable<Entry> entries, FlowData? flowData = null) => Delete(entries.Select(entry => entry.Path), flowData);

            private static T InvalidLocalPath<T>(string? relativePath) where T : Result, new() => new()
            {
                Error = new Error(Error.InvalidInput.InvalidFormat, $"Parameter 'relativePath' must name a file inside the cloud saves folder: \"{relativePath}\"", ""),
            };

            private async Task<Results.Upload> PerformUpload(string? relativePath, string? remotePath, bool isPublic, FlowData flowData)
            {
                if (!InternalContext.LoggedIn) return NotLoggedIn<Results.Upload>("upload a file to cloud save");
                var flow = Begin("PerformUpload", flowData);
                if (ResolveLocalPath(relativePath) is not { } path) return InvalidLocalPath<Results.Upload>(relativePath);
                if (!InternalContext.FileIO.PathExists(path))
                    return new() { Error = new Error(Error.NotFound.NoDocument, $"The local file \"{relativePath}\" does not exist", "") };
                if (!IsValidPath(remotePath)) return InvalidPath<Results.Upload>(nameof(remotePath), remotePath);

                var request = FileRequest(HTTP.RESTMethod.PUT, remotePath!, flow)
                    .AddParameterToPath("public", isPublic.ToString()).SetContentType(HTTP.ContentType.OctetStream);
                HTTP.Response response;
                try
                {
                    // The lock covers opening, sending and closing. The stream is disposed when
                    // the lambda ends, before the lock is released, so no other transfer that
                    // takes this lock can replace the file halfway.
                    response = await InternalContext.DiskFileLocks.RunLocked(path, async () =>
                    {
                        // The file can vanish between the PathExists check and this point. A null
                        // stream becomes an exception, so the caller then receives FileIOError
                        // instead of NoDocument.
                        await using var file = InternalContext.FileIO.CreateReadStream(path, flow) ?? throw new FileNotFoundException(null, path);
                        var transfer = new TransferStatus(ETransferType.Upload, ETransferServiceType.CloudSaves, remotePath!) { Size = (ulong)file.Length };
                        return await request.SetChunkHandler(new UploadChunkHandler(transfer, ChunkSize, file)).Send();
                    });
                }
                catch (Exception exception)
                {
                    return FileFailure<Results.Upload>($"Error uploading {remotePath}", exception);
                }

                var reply = Parse<_Upload>(response, flow);
                var result = reply.GetResultObject<Results.Upload>();
                if (!result.Success) return result;

                result.Etag = response.GetHeader("ETag");
                result.Url = reply.ParseResponse()?.uri;
                return result;
            }

            private async Task<Results.Download> PerformDownload(string? remotePath, string? relativePath, string? etag, FlowData flowData)
            {
                if (!InternalContext.LoggedIn) return NotLoggedIn<Results.Download>("download a cloud save");
                var flow = Begin("Download", flowData);
                // Unlike upload and delete, a download lets an empty remote path through; null and
                // white space are still refused.
                if (remotePath != "" && !IsValidPath(remotePath)) return InvalidPath<Results.Download>(nameof(remotePath), remotePath);
                if (ResolveLocalPath(relativePath) is not { } path) return InvalidLocalPath<Results.Download>(relativePath);

                var request = FileRequest(HTTP.RESTMethod.GET, remotePath!, flow);
                if (etag is not null) request.AddHeader("If-None-Match", etag);
                var transfer = new TransferStatus(ETransferType.Download, ETransferServiceType.CloudSaves, remotePath!);
                HTTP.Response response;
                try
                {
                    // The local path is locked even if the server then answers 304, because the
                    // write stream is opened before the reply is known.
                    response = await InternalContext.DiskFileLocks.RunLocked(path, async () =>
                    {
                        await using var file = InternalContext.FileIO.CreateWriteStream(path, flow);
                        return await request.SetChunkHandler(new DownloadChunkHandler(transfer, ChunkSize, file)).Send();
                    });
                }
                catch (Exception exception)
                {
                    return FileFailure<Results.Download>($"Error downloading {remotePath}", exception);
                }

                // A 304 answers the If-None-Match header and has no body, so it is turned into a
                // success before the normal parsing. The caller's ETag is still current and is
                // handed back, and Size stays 0.
                if (response.StatusCode == 304) return new Results.Download { Success = true, Etag = etag };
                var result = Parse(response, flow).GetResultObject<Results.Download>();
                if (!result.Success) return result;

                // The count can exceed an int. Saturating gives 2147483647 for 3000000000 bytes,
                // where a plain unchecked cast would give a negative size.
                result.Size = int.CreateSaturating(transfer.ProcessedBytes);
                result.Etag = response.GetHeader("ETag");
                return result;
            }

            private async Task<Result> PerformDelete(string? remotePath, FlowData flowData)
            {
                if (!InternalContext.LoggedIn) return NotLoggedIn("delete a file from cloud");
                var flow = Begin("PerformDelete", flowData);
                if (!IsValidPath(remotePath)) return InvalidPath<Result>(nameof(remotePath), remotePath);

                return Parse(await FileRequest(HTTP.RESTMethod.DELETE, remotePath!, flow).Send(), flow).GetResultObject();
            }

            /// <summary>Returns null unless the path is below the cloud-save folder and is not the staging file of another download.</summary>
            private string? ResolveLocalPath(string? relativePath)
            {
                try
                {
                    var path = InternalContext.FileIO.GetCloudSavesPath(relativePath);
                    // Neither form names a file: "slot/" ends in a separator, and null or
                    // "slot/.." leads to the folder itself, whose path relative to itself is ".".
                    var isFolder = Path.EndsInDirectorySeparator(path) || Path.GetRelativePath(InternalContext.FileIO.GetCloudSavesPath(null), path) == ".";
                    // Case is ignored because some file systems treat names that differ only in
                    // case as the same file.
                    return isFolder || path.EndsWith(AtomicFileStream.TemporarySuffix, StringComparison.OrdinalIgnoreCase) ? null : path;
                }
                catch (ArgumentException)
                {
                    // An ArgumentException from GetCloudSavesPath counts as an invalid path, so
                    // the caller returns an ordinary InvalidFormat result. Other exceptions pass
                    // on.
                    return null;
                }
            }

            /// <summary>
            /// Receives whatever the locked block of a transfer throws, so an exception from Send
            /// ends here as well. Denied access gives DiskPermissionError and everything else
            /// FileIOError. The exception's own text goes both to the log and into the error.
            /// </summary>
            private T FileFailure<T>(string details, Exception exception) where T : Result, new()
            {
                Log(exception.Message, LogLevel.L3_Error, null);
                var isDenied = exception is UnauthorizedAccessException or SecurityException;
                return new T { Error = new Error(isDenied ? Error.InternalError.DiskPermissionError : Error.InternalError.FileIOError, details, exception.Message) };
            }

            private FlowData Begin(string operation, FlowData? parent) => BeginFlow($"{ServiceName}.{operation}", parent, LogLevel.L0_Info);

            /// <summary>
            /// The calls follow the order of the URL: folder, namespace, remote path. The remote
            /// path is not checked here, so callers do that beforehand.
            /// </summary>
            private _RequestBuilder FileRequest(HTTP.RESTMethod method, string remotePath, FlowData flow) =>
                Request(flow).SetRestMethod(method).SetPath(Folder).AddNamespaceToPath().AddToPath(remotePath).SetAuthHeader();

            private Entry ToEntry(_Entry entry, FlowData flow) => new()
            {
                Hash = entry.etag,
                Path = entry.path,
                IsPublic = entry.@public,
                UserAgent = entry.user_agent,
                Modified = ParseDateTime(entry.modified, "CloudSave.List", "entry.modified", flow),
                Id = entry.id,
                IsOfficial = entry.official,
                Owner = entry.owner,
                ContentLength = entry.content_length,
                Game = entry.game,
                Created = ParseDateTime(entry.created, "CloudSave.List", "entry.created", flow),
            };

            /// <summary>
            /// The names have to match those in the JSON. Case is ignored but underscores are not:
            /// renamed to ContentLength, the member would no longer receive content_length and
            /// would stay 0.
            /// </summary>
            private sealed record _Entry(
                string? etag, string? path, bool @public, string? user_agent, string? modified, string? id, bool official, string? owner,
                int content_length, string? game, string? created);

            private sealed class _List : _defaultHTTPBody
            {
                public _Entry?[]? list { get; set; }
            }

            private sealed class _Upload : _defaultHTTPBody
            {
                public string? uri { get; set; }
            }
        }
    }
}
