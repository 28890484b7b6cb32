using System.Buffers.Text;

namespace ZRQ;

public static partial class SDK
{
    public sealed partial class Cache
    {
        /// <summary>The achievement definitions and images as last downloaded, with the ETags that validate them.</summary>
        public sealed class AchievementsData(InternalContext context)
        {
            public Dictionary<string, SDK.Achievements.Metadata>? AllMetadata { get; private set; } = [];
            public string? MetadataEtag { get; private set; }
            public string? ImagedataEtag { get; private set; }

            /// <summary>Leaves the files as they are.</summary>
            public void ClearCache()
            {
                lock (InternalContext.CacheLock)
                {
                    AllMetadata = [];
                    MetadataEtag = null;
                    ImagedataEtag = null;
                }
            }

            public void LoadCacheFromDisk()
            {
                lock (InternalContext.CacheLock)
                {
                    context.FileIO.ReadJSON(FileIO.FilePath.AchievementsMetadata, out _achievementsMetadata? stored);
                    if (stored is not null) LoadMetadata(stored);
                    LoadImagesFromDisk();
                }
            }

            /// <summary>Reads lines of three tab-separated fields: id, "0" for the unachieved image, base64. Skips invalid lines.</summary>
            public void LoadImages(string? images)
            {
                lock (InternalContext.CacheLock)
                {
                    foreach (var line in images?.Split('\n') ?? [])
                    {
                        if (line.Split('\t') is not [var id, var flag, var encoded, ..] || !Base64.IsValid(encoded)) continue;
                        if (AllMetadata?.GetValueOrDefault(id) is not { } metadata) continue;

                        if (flag == "0") metadata.UnachievedImage = Convert.FromBase64String(encoded);
                        else metadata.AchievedImage = Convert.FromBase64String(encoded);
                    }
                }
            }

            /// <summary>Applies the stored images to the current metadata. Without them it forgets their ETag, so that they are downloaded again.</summary>
            public void LoadImagesFromDisk()
            {
                lock (InternalContext.CacheLock)
                {
                    context.FileIO.ReadText(FileIO.FilePath.AchievementsImagedata, out var text);
                    var parts = text?.Split('\n', 2);
                    ImagedataEtag = parts is [var etag, _] ? etag : null;
                    LoadImages(parts?.ElementAtOrDefault(1));
                }
            }

            public void SetAllMetadata(Dictionary<string, SDK.Achievements.Metadata>? metadata)
            {
                lock (InternalContext.CacheLock) AllMetadata = metadata;
            }

            /// <summary>A blank ETag keeps the previous one.</summary>
            public void SetMetadataEtag(string? etag)
            {
                lock (InternalContext.CacheLock) MetadataEtag = string.IsNullOrWhiteSpace(etag) ? MetadataEtag : etag;
            }

            /// <summary>A blank ETag keeps the previous one.</summary>
            public void SetImageDataEtag(string? etag)
            {
                lock (InternalContext.CacheLock) ImagedataEtag = string.IsNullOrWhiteSpace(etag) ? ImagedataEtag : etag;
            }

            /// <summary>Writes the definitions without their images, or deletes the file when <see cref="AllMetadata"/> is null.</summary>
            public void SaveMetadataToDisk()
            {
                lock (InternalContext.CacheLock)
                {
                    if (AllMetadata is null)
                    {
                        context.FileIO.Delete(FileIO.FilePath.AchievementsMetadata);
                        return;
                    }

                    var stored = new _achievementsMetadata(MetadataEtag, AllMetadata.ToDictionary(entry => entry.Key, _Metadata? (entry) => ToStored(entry.Value)));
                    if (!context.FileIO.WriteJSON(FileIO.FilePath.AchievementsMetadata, stored).Success)
                        context.Log("Saving achievements metadata from Cache to Disk failed", LogLevel.L2_Warning);
                }
            }

            public void SaveImagedataToDisk(string data)
            {
                // One write: an ETag stored without its images would make the platform answer 304 from then on.
                if (!context.FileIO.Write(FileIO.FilePath.AchievementsImagedata, $"{ImagedataEtag}\n{data}").Success)
                    context.Log("Saving achievements imagedata from Cache to Disk failed", LogLevel.L2_Warning);
            }

            private static _Metadata ToStored(SDK.Achievements.Metadata metadata) =>
                new(metadata.Descriptions, metadata.Hidden, metadata.Name, metadata.ProgressMax ?? 0, metadata.ProgressMin ?? 0, metadata.Titles);

            private void LoadMetadata(_achievementsMetadata stored)
            {
                MetadataEtag = stored.Etag;
                AllMetadata ??= [];
                foreach (var (id, entry) in stored.Achievements ?? [])
                {
                    if (entry is null) continue;
                    AllMetadata[id] = new SDK.Achievements.Metadata
                    {
                        Name = entry.Name,
                        Titles = entry.Titles,
                        Descriptions = entry.Descriptions,
                        Hidden = entry.Hidden,
                        ProgressMax = entry.ProgressMax,
                        ProgressMin = entry.ProgressMin,
                    };
                }
            }
        }

        private sealed record _achievementsMetadata(string? Etag, Dictionary<string, _Metadata?>? Achievements);

        private sealed record _Metadata(
            Dictionary<string, string>? Descriptions, bool Hidden, string? Name, int ProgressMax, int ProgressMin, Dictionary<string, string>? Titles);
    }
}
