namespace ZRQ;

public static partial class SDK
{
    public sealed partial class DataStorage
    {
        /// <summary>
        /// Whole files on the platform. A local path is relative to the cloud-save folder and must stay inside it. Transfers are streamed,
        /// and <see cref="Context.GetTransfers"/> lists them under their remote path.
        /// </summary>
        public sealed class CloudSaveService(InternalContext context) : Service
        {
            public InternalDataStorage.InternalCloudSaveService InternalCloudSave { get; } = new(context);

            public Task<Result.ListEntries> ListEntries() => InternalCloudSave.ListEntries();

            public Task<Result.Upload> Upload(string? relativePath, string? remotePath, bool @public = false) =>
                InternalCloudSave.Upload(relativePath, remotePath, @public);

            /// <summary>Replaces the local file only with a complete download. Nothing is transferred while <paramref name="etag"/> is current.</summary>
            public Task<Result.Download> Download(string? remotePath, string? relativePath, string? etag = null) =>
                InternalCloudSave.Download(remotePath, relativePath, etag);

            public Task<SDK.Result> Delete(string? remotePath) => InternalCloudSave.Delete(remotePath);
            public Task<SDK.Result> Delete(Entry entry) => InternalCloudSave.Delete(entry.Path);
            public Task<SDK.Result> Delete(string?[] remotePaths) => InternalCloudSave.Delete(remotePaths);
            public Task<SDK.Result> Delete(IEnumerable<Entry> entries) => InternalCloudSave.Delete(entries);

            /// <summary>One stored file. Its dates are in UTC.</summary>
            public sealed class Entry
            {
                /// <summary>The file's ETag.</summary>
                public string? Hash { get; set; }

                public string? Path { get; set; }
                public bool IsPublic { get; set; }
                public string? UserAgent { get; set; }
                public DateTime? Modified { get; set; }
                public string? Id { get; set; }
                public bool IsOfficial { get; set; }
                public string? Owner { get; set; }
                public int ContentLength { get; set; }
                public string? Game { get; set; }
                public DateTime? Created { get; set; }
            }

            /// <summary>The results of the cloud-save operations.</summary>
            public static class Result
            {
                /// <summary>The player's stored files.</summary>
                public sealed class ListEntries : SDK.Result
                {
                    /// <summary>Empty after a failure.</summary>
                    public List<Entry> Entries { get; set; } = [];
                }

                /// <summary>A finished download.</summary>
                public sealed class Download : SDK.Result
                {
                    /// <summary>The bytes received: 0 when the given ETag was current.</summary>
                    public int Size { get; set; }

                    public string? Etag { get; set; }
                    public string? RelativePath { get; set; }
                }

                /// <summary>A finished upload.</summary>
                public sealed class Upload : SDK.Result
                {
                    public string? Etag { get; set; }
                    public string? Url { get; set; }
                }
            }
        }
    }
}
