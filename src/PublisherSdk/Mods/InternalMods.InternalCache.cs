/*
 * Keeps the device's mods in memory and mirrors managed ones to disk. Loading lists the mod
 * folders, settles interrupted replacements and accepts a record only from the folder that its own
 * identity names. Writers convert a Mod to a record, find the stored one by key, merge or add it
 * and save it; readers convert back and derive the absolute folder again. Keys and folder names
 * pass the same identity check, so a record with a key also has a folder. One static lock guards
 * both caches and stays held during the disk access of the methods that take it.
 */
using System.Globalization;
using static ZRQ.SDK.FileIO;

namespace ZRQ;

public static partial class SDK
{
    public sealed partial class InternalMods
    {
        /// <summary>
        /// The mods on this device. A subscribed or work-in-progress mod has a record here and as "mod.json" in its folder; a folder
        /// without that file is not a mod. Readers return copies, which <see cref="Update"/> writes back.
        /// </summary>
        private sealed class InternalCache
        {
            /// <summary>
            /// Used only in memory: id 42 with version 3 has the key "42:3", while its folder is
            /// named "42_3".
            /// </summary>
            private const char ModIdVersionCacheKeyDelimiter = ':';
            /// <summary>
            /// GetReplacedFolder adds this prefix and Recover strips it, so a folder set aside
            /// under another prefix would not be found again after a crash.
            /// </summary>
            private const string ReplacedFolderPrefix = "Replaced_";

            private readonly InternalContext _context;
            /// <summary>
            /// Keyed by GUID for a work-in-progress mod and by id and version for a subscribed one.
            /// The order is that of insertion, which is also the order in which the list readers
            /// return mods. The records themselves are not handed out; callers get converted
            /// copies.
            /// </summary>
            private readonly OrderedDictionary<string, _ModMetadata> _modMetadataCache = [];
            /// <summary>
            /// Stays empty until UpdateUnmanagedCache runs, since the constructor loads managed
            /// mods only.
            /// </summary>
            private readonly List<Mods.Mod> _unmanagedCache = [];

            /// <summary>
            /// The context must already provide its FileIO, because the constructor reads the disk.
            /// </summary>
            public InternalCache(InternalContext context)
            {
                _context = context;
                // Must follow the assignment above, as loading reaches both the disk and the log
                // through _context.
                UpdateManagedCache();
            }

            /// <summary>Re-entrant. Take it before a file lock and never after one.</summary>
            public static Lock CacheLock { get; } = new();

            /// <summary>A failure if the folders could not be listed; mods may then exist that have no record.</summary>
            public FileIOStatus LoadStatus { get; private set; } = Succeeded;

            private static FileIOStatus Succeeded => new() { Success = true };

            private FileIO Files => _context.FileIO;

            /// <summary>Returns where a mod's folder is kept while a download takes its place.</summary>
            public static string GetReplacedFolder(string folder) => Path.Combine(Path.GetDirectoryName(folder)!, ReplacedFolderPrefix + Path.GetFileName(folder));

            /// <summary>Returns the GUID, "42_3" or "Temp_42_3"; null if the values are not safe as a folder name.</summary>
            public string? GetModFolderName(int modId, string? version, string? workInProgressGuid, bool tempFolder = false)
            {
                // A GUID takes precedence over id and version. Invalid values have been logged by
                // Identify when null comes back.
                var name = Identify(modId, version, workInProgressGuid, ModIdVersionFoldernameDelimiter, nameof(GetModFolderName));
                // The temporary form exists only for names made of id and version. A GUID is
                // returned unchanged even if tempFolder is true.
                var isTemporary = tempFolder && name is not null && name != workInProgressGuid;
                return isTemporary ? $"{TemporaryFolderPrefix}{ModIdVersionFoldernameDelimiter}{name}" : name;
            }

            /// <summary>The record stays in memory even if it cannot be written.</summary>
            public FileIOStatus Add(Mods.Mod mod)
            {
                // The lock covers the file write as well, so another cache user cannot change the
                // record between storing and saving it.
                lock (CacheLock)
                {
                    var metadata = ModToMetadata(mod);
                    if (GetModCacheKey(metadata) is not { } key) return Failed(DiskIOError.FileNotFound, null);
                    // A duplicate key fails before anything is written, which leaves the existing
                    // record and its file untouched.
                    return _modMetadataCache.TryAdd(key, metadata) ? WriteModMetadataToDisk(metadata) : Failed(DiskIOError.IOError, "The mod is already cached");
                }
            }

            /// <summary>Merges a mod into its record; loadouts that it does not list stay. An unknown subscribed mod is added in memory only.</summary>
            public FileIOStatus Update(Mods.Mod update, List<int>? loadoutIdsToRemove = null)
            {
                lock (CacheLock)
                {
                    // The key comes from the update itself, so a caller must keep the mod's
                    // identity as it was read: the name for a work-in-progress mod, the id and
                    // version for a subscribed one.
                    var changed = ModToMetadata(update);
                    var key = GetModCacheKey(changed);
                    if (key is not null && _modMetadataCache.TryGetValue(key, out var stored))
                    {
                        Merge(changed, stored);
                        // Runs after the merge, so a loadout that is both listed in the update and
                        // named for removal ends up removed.
                        foreach (var id in loadoutIdsToRemove ?? []) stored.loadouts?.Remove(ToText(id));
                        return WriteModMetadataToDisk(stored);
                    }

                    // A work-in-progress mod enters the cache only through Add or a reload. An
                    // update for an unknown one is refused here instead of creating a record.
                    if (IsWorkInProgress(changed))
                    {
                        WarnNotRegistered(changed.name);
                        return Failed(DiskIOError.FileNotFound, "WIP Guid not found");
                    }

                    // The lookup above has failed under the same lock, so Add cannot meet an
                    // existing key. Nothing is written, so a reload forgets this record unless the
                    // mod's folder has a file of its own.
                    if (key is not null) _modMetadataCache.Add(key, changed);
                    return Succeeded;
                }
            }

            /// <summary>Drops the record and deletes its "mod.json". The folder is left to the caller.</summary>
            public FileIOStatus Remove(int modId, string? modVersion, string? unpublishedModGuid)
            {
                lock (CacheLock)
                {
                    // Folder and key rest on the same check of the same values, so once a folder
                    // is found the key below cannot be null.
                    if (GetFolder(modId, modVersion, unpublishedModGuid) is not { } folder) return Failed(DiskIOError.FileNotFound, "Could not find the mod to remove");
                    // Removing an absent key does nothing, so the file is deleted even for a mod
                    // that has no record. The record goes first; if the deletion fails, the status
                    // says so and a later reload can bring the mod back.
                    _modMetadataCache.Remove(GetModCacheKey(modId, modVersion, unpublishedModGuid)!);
                    return Files.Delete(Path.Combine(folder, ModNames.MetadataFile));
                }
            }

            /// <summary>
            /// Given a GUID, the id and version are ignored, so callers pass 0 and null for them.
            /// The GUID is matched with its exact letter case. Null means that the mod is unknown
            /// or that the values identify none. Changes to the returned copy take effect only
            /// through Update.
            /// </summary>
            public Mods.Mod? Get(int modId, string? version, string? unpublishedModGuid = null)
            {
                lock (CacheLock)
                {
                    var key = GetModCacheKey(modId, version, unpublishedModGuid);
                    return key is not null && _modMetadataCache.TryGetValue(key, out var metadata) ? MetadataToMod(metadata) : null;
                }
            }

            /// <summary>Finds any version. An author's work-in-progress copy has the same id, so a subscribed copy is preferred.</summary>
            public Mods.Mod? GetModInLoadout(int modId, int loadoutId)
            {
                lock (CacheLock)
                {
                    // False sorts before true, which puts subscribed copies first, and the sort is
                    // stable. With "42:2", a GUID record of id 42 and "42:3" in the cache, they
                    // are tried as "42:2", "42:3", GUID. Conversion is lazy and stops at the first
                    // match.
                    return _modMetadataCache.Values.Where(metadata => metadata.id == modId).OrderBy(IsWorkInProgress)
                        .Select(MetadataToMod).FirstOrDefault(mod => mod.FindLoadout(loadoutId) is not null);
                }
            }

            /// <summary>
            /// Holds subscribed and work-in-progress mods alike. The list is filled inside the
            /// lock, so it is a consistent snapshot.
            /// </summary>
            public List<Mods.Mod> GetManaged()
            {
                lock (CacheLock) return [.. _modMetadataCache.Values.Select(MetadataToMod)];
            }

            public List<Mods.Mod> GetAllWorkInProgress()
            {
                lock (CacheLock) return [.. _modMetadataCache.Values.Where(IsWorkInProgress).Select(MetadataToMod)];
            }

            /// <summary>
            /// The list is new but its Mod objects are the cached ones, so a change to one is
            /// visible to later callers until the next rebuild.
            /// </summary>
            public List<Mods.Mod> GetAllUnmanaged()
            {
                lock (CacheLock) return [.. _unmanagedCache];
            }

            /// <summary>Returns the absolute path of a mod's folder, or null if the values do not name one.</summary>
            public string? GetFolder(int modId, string? version, string? workInProgressGuid = null) =>
                GetModFolderName(modId, version, workInProgressGuid) is { } name
                    ? Files.GetModsPath(name, name == workInProgressGuid ? Mods.LocalType.WorkInProgress : Mods.LocalType.Subscribed)
                    : null;

            /// <summary>True if the folder is a mod's, whether or not its record can be read.</summary>
            public bool HasMetadataFile(string? folder) => folder is not null && Files.PathExists(Path.Combine(folder, ModNames.MetadataFile));

            /// <summary>Lists the files and folders that the player put into "Unmanaged".</summary>
            public FileIOStatus UpdateUnmanagedCache()
            {
                lock (CacheLock)
                {
                    // Cleared before listing, so after a failure the cache is empty rather than
                    // outdated.
                    _unmanagedCache.Clear();
                    var root = Files.GetModsPath(null, Mods.LocalType.Unmanaged);
                    if (Files.ListFiles(root, out var files) is { Success: false } failure) return failure;
                    var status = Files.ListDirectories(root, out var folders);
                    if (!status.Success) return status;

                    // Only top-level entries count, files before folders. These mods have no id,
                    // version or record; the entry's name serves as both display name and content
                    // name, relative to the "Unmanaged" root.
                    _unmanagedCache.AddRange(files.Concat(folders).Select(Path.GetFileName).Select(name => new Mods.Mod
                    {
                        DisplayName = name,
                        LocalData = new() { LocalType = Mods.LocalType.Unmanaged, FolderAbsolutePath = root, ContentFilename = name },
                    }));
                    return status;
                }
            }

            /// <summary>Reloads all records from disk, after recovering from replacements that a crash interrupted.</summary>
            public void UpdateManagedCache()
            {
                lock (CacheLock)
                {
                    // Records that exist only in memory, such as those Update added without
                    // writing, are lost here unless a file on disk restores them.
                    _modMetadataCache.Clear();
                    var subscribedStatus = Files.ListDirectories(Files.GetModsPath(null, Mods.LocalType.Subscribed), out var subscribed);
                    var workInProgressStatus = Files.ListDirectories(Files.GetModsPath(null, Mods.LocalType.WorkInProgress), out var workInProgress);
                    // If both listings fail, the status of "Subscribed" is the one reported.
                    LoadStatus = subscribedStatus.Success ? workInProgressStatus : subscribedStatus;
                    if (!workInProgressStatus.Success) return;

                    // Sorted, because the order of a listing differs between file systems.
                    List<string> folders = [.. subscribed.Select(Recover).Distinct().Order(StringComparer.Ordinal), .. workInProgress.Order(StringComparer.Ordinal)];
                    // After an interrupted replacement both "42_3" and "Replaced_42_3" can be
                    // listed. Recover maps them to one path and Distinct keeps it once; otherwise
                    // the second would be logged as a failed load. The sort is by character, so
                    // "10_1" comes before "9_1". Recovery has finished for all entries before the
                    // first record is read.
                    foreach (var folder in folders)
                    {
                        // One unreadable folder is logged and skipped, and LoadStatus does not
                        // reflect it.
                        if (LoadModFromDisk(folder) is { Success: false } failure) _context.Log(failure.Message ?? "", LogLevel.L2_Warning);
                    }
                }
            }

            /// <summary>Deletes the folder that a download replaced if the new one has its record, and otherwise moves it back.</summary>
            public void FinishReplacement(string folder)
            {
                // The presence of "mod.json" marks the new folder as complete, so a download must
                // put its other files in place before the record is written. Calling this when
                // nothing was set aside does nothing.
                var replaced = GetReplacedFolder(folder);
                if (!Files.PathExists(replaced)) return;

                // The incomplete folder has to go before the old one can take its name. If that
                // deletion fails, the old copy stays under its prefix, where the next load finds
                // it and tries again.
                if (HasMetadataFile(folder)) Files.DeleteDirectory(replaced, recursive: true);
                else if (Files.DeleteDirectory(folder, recursive: true).Success) Files.Move(replaced, folder);
            }

            public void WarnNotRegistered(string? guid) => _context.Log($"WIP Guid {guid} cannot be found in cache. Not registered?", LogLevel.L2_Warning);

            private static FileIOStatus Failed(DiskIOError code, string? message) => new() { ErrorCode = code, Message = message };

            private static bool IsWorkInProgress(_ModMetadata metadata) => Mods.GetLocalType(metadata.local?.type) == Mods.LocalType.WorkInProgress;

            /// <summary>
            /// The name of a work-in-progress mod is its GUID. Null for the others makes Identify
            /// use id and version.
            /// </summary>
            private static string? TryGetGuidIfUnpublishedMod(_ModMetadata metadata) => IsWorkInProgress(metadata) ? metadata.name : null;

            /// <summary>
            /// Name and version are not copied, because they are part of the identity under which
            /// the record is stored.
            /// </summary>
            private static void Merge(_ModMetadata changed, _ModMetadata stored)
            {
                // An id is set once: 0 becomes 42 after the first publication, and a later update
                // with 0 or 43 leaves 42 in place.
                if (stored.id < 1) stored.id = changed.id;
                // These are overwritten even with null, so an update should start from a mod
                // obtained through a reader and not from a partly filled one.
                stored.displayName = changed.displayName;
                stored.shortDescription = changed.shortDescription;
                stored.longDescription = changed.longDescription;
                stored.size = changed.size;
                stored.latestUpdate = changed.latestUpdate;
                // An update without local data keeps what is stored.
                if (changed.local is { } local)
                {
                    // The type decides between GUID and id with version, and so the key and the
                    // folder. Keeping the stored one prevents the record from being written to a
                    // different place than it was loaded from.
                    local.type = stored.local?.type ?? local.type;
                    stored.local = local;
                }

                // Works per loadout id: stored 1 and 2 merged with 2 and 3 gives 1 unchanged, 2
                // replaced and 3 added.
                stored.loadouts ??= [];
                foreach (var (id, loadout) in changed.loadouts ?? []) stored.loadouts[id] = loadout;
            }

            /// <summary>
            /// Numbers and dates become culture-independent text, so a file reads the same under
            /// any system language; a missing date becomes "". The absolute folder is left out,
            /// because MetadataToMod derives it from the identity. Lists are copied, so the record
            /// does not share them with the caller's mod.
            /// </summary>
            private static _ModMetadata ModToMetadata(Mods.Mod mod)
            {
                OrderedDictionary<string, _ModLoadoutData?> loadouts = [];
                // Assigning by index lets the last entry win if a loadout id occurs twice, where
                // Add would throw.
                foreach (var loadout in mod.Loadouts ?? [])
                    loadouts[ToText(loadout.LoadoutId)] = new() { enabled = loadout.ModIsEnabled, activationOrder = loadout.ActivationOrder };

                return new _ModMetadata
                {
                    id = mod.ModId,
                    version = mod.Version,
                    name = mod.Name,
                    displayName = mod.DisplayName,
                    shortDescription = mod.ShortDescription,
                    longDescription = mod.LongDescription,
                    size = mod.Size.ToString(CultureInfo.InvariantCulture),
                    latestUpdate = mod.LatestUpdate?.ToString("O", CultureInfo.InvariantCulture) ?? "",
                    loadouts = loadouts,
                    local = mod.LocalData is not { } local ? null : new()
                    {
                        contentFilename = local.ContentFilename,
                        thumbnailFilename = local.ThumbnailFilename,
                        type = Mods.GetLocalType(local.LocalType),
                        screenshotFilenames = local.ScreenshotsFilenames?.ToList(),
                    },
                };
            }

            private Mods.Mod MetadataToMod(_ModMetadata metadata)
            {
                List<Mods.Loadout> loadouts = [];
                foreach (var (key, loadout) in metadata.loadouts ?? [])
                {
                    // Entries with no data or a key that is not a number are skipped. They survive
                    // in the record, since Merge does not remove what an update leaves out.
                    if (loadout is not null && TryParseInt(key, out var id))
                        loadouts.Add(new() { LoadoutId = id, ModIsEnabled = loadout.enabled, ActivationOrder = loadout.activationOrder });
                }

                // A size that is missing, negative or not a number reads as 0.
                return new Mods.Mod
                {
                    ModId = metadata.id,
                    Version = metadata.version,
                    Name = metadata.name,
                    DisplayName = metadata.displayName,
                    ShortDescription = metadata.shortDescription,
                    LongDescription = metadata.longDescription,
                    Size = ulong.TryParse(metadata.size, CultureInfo.InvariantCulture, out var size) ? size : 0,
                    LatestUpdate = ParseOptionalTime(metadata.latestUpdate),
                    Loadouts = loadouts,
                    LocalData = metadata.local is not { } local ? null : new()
                    {
                        LocalType = Mods.GetLocalType(local.type),
                        FolderAbsolutePath = GetAbsoluteFilePathFromMetaData(metadata),
                        ContentFilename = local.contentFilename,
                        ThumbnailFilename = local.thumbnailFilename,
                        ScreenshotsFilenames = local.screenshotFilenames?.ToList(),
                    },
                };
            }

            /// <summary>
            /// The single rule for what identifies a mod, shared by cache keys and folder names.
            /// The checks matter because the result becomes part of a path.
            /// </summary>
            private string? Identify(int modId, string? version, string? guid, char delimiter, string caller)
            {
                if (ModNames.IsGuid(guid)) return guid;
                // Any non-blank text that is not a GUID is an error and does not fall back to id
                // and version: 42, "3" and "abc" give null, while 42, "3" and null give "42", the
                // delimiter and "3".
                if (string.IsNullOrWhiteSpace(guid) && modId > 0 && ModNames.IsVersion(version)) return $"{ToText(modId)}{delimiter}{version}";

                _context.Log($"{caller} was called with invalid values modId={ToText(modId)} version={version} wipGuid={guid}!", LogLevel.L2_Warning);
                return null;
            }

            private string? GetModCacheKey(int modId, string? version, string? workInProgressGuid) =>
                Identify(modId, version, workInProgressGuid, ModIdVersionCacheKeyDelimiter, nameof(GetModCacheKey));

            /// <summary>
            /// Must keep giving the key under which a stored record was added. The id of a
            /// work-in-progress record may change, as its key is the name; that of a subscribed one
            /// may not.
            /// </summary>
            private string? GetModCacheKey(_ModMetadata metadata) => GetModCacheKey(metadata.id, metadata.version, TryGetGuidIfUnpublishedMod(metadata));

            private string? GetAbsoluteFilePathFromMetaData(_ModMetadata metadata) => GetFolder(metadata.id, metadata.version, TryGetGuidIfUnpublishedMod(metadata));

            /// <summary>Returns the folder to load for an entry of "Subscribed".</summary>
            private string Recover(string entry)
            {
                var name = Path.GetFileName(entry);
                // The rest of the name must also be a valid subscribed name: "Replaced_42_3"
                // leaves "42_3" and is recovered, while "Replaced_notes" is treated as an ordinary
                // entry.
                var isReplaced = name.StartsWith(ReplacedFolderPrefix, StringComparison.Ordinal) && IsSubscribedFolderName(name[ReplacedFolderPrefix.Length..]);
                if (!isReplaced) return entry;

                var folder = Files.GetModsPath(name[ReplacedFolderPrefix.Length..], Mods.LocalType.Subscribed);
                // Has to run before the path is returned, because only then does the folder hold
                // the copy that is to be loaded.
                FinishReplacement(folder);
                return folder;
            }

            /// <summary>
            /// The caller holds CacheLock. Paths are compared as text, so a listing and GetModsPath
            /// must spell the same folder alike.
            /// </summary>
            private FileIOStatus LoadModFromDisk(string folder)
            {
                var status = Files.ReadAndParse(Path.Combine(folder, ModNames.MetadataFile), out _ModMetadata? metadata, null);
                if (metadata is null) return status;

                // A record in another folder than its own, such as a backup copy, would point at files that may not exist.
                var isLoaded = GetModCacheKey(metadata) is { } key && GetAbsoluteFilePathFromMetaData(metadata) == folder && _modMetadataCache.TryAdd(key, metadata);
                return isLoaded ? status : Failed(DiskIOError.IOError, "Mod read did not get back a proper mod");
            }

            /// <summary>
            /// Writes the whole record to the folder derived from its identity, so it must be given
            /// the merged record and not just the changes.
            /// </summary>
            private FileIOStatus WriteModMetadataToDisk(_ModMetadata metadata) => GetAbsoluteFilePathFromMetaData(metadata) is { } folder
                ? Files.WriteJSON(Path.Combine(folder, ModNames.MetadataFile), metadata)
                : Failed(DiskIOError.FileNotFound, "Could not get folder");

            /// <summary>The content of "mod.json".</summary>
            private sealed class _ModMetadata
            {
                /// <summary>
                /// Below 1 for a mod that has no id from the backend yet.
                /// </summary>
                public int id;
                /// <summary>
                /// The name of a work-in-progress mod is its GUID and therefore its key.
                /// </summary>
                public string? version, name, displayName, shortDescription, longDescription, size, latestUpdate;
                /// <summary>
                /// Keyed by the loadout id as text. Values may be null in a file, which readers
                /// skip.
                /// </summary>
                public OrderedDictionary<string, _ModLoadoutData?>? loadouts;
                public _LocalData? local;
            }

            private sealed class _ModLoadoutData
            {
                public bool enabled;
                public int activationOrder;
            }

            private sealed class _LocalData
            {
                /// <summary>
                /// The file names are relative to the mod's folder, and the type is the text form
                /// of LocalType.
                /// </summary>
                public string? contentFilename, thumbnailFilename, type;
                public List<string>? screenshotFilenames;
            }
        }
    }
}
