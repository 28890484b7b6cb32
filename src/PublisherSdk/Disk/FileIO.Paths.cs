/*
 * Turns the SDK's own file identifiers and caller-supplied relative names into absolute paths.
 * Each public path method picks a root, either a configured override or a default folder, and
 * hands it with the remaining parts to ResolveInside, which normalizes the result and rejects one
 * outside that root. The roots are read on each call, so a changed root property applies to later
 * calls only, and files already on disk are not moved.
 */
namespace ZRQ;

public static partial class SDK
{
    // Names can come from a server, so every path method throws ArgumentException for one that leaves its root.
    public sealed partial class FileIO
    {
        public const string SubscribedFolderName = "Subscribed";
        public const string WorkInProgressFolderName = "WorkInProgress";
        public const string UnmanagedFolderName = "Unmanaged";

        /// <summary>The SDK's own files.</summary>
        public enum FilePath
        {
            SessionId = 0, SessionData = 1, LegalCache = 2, PlayerData = 3, ModsData = 4, AchievementsMetadata = 5, AchievementsImagedata = 6,
        }

        public string DefaultRootPath { get; } = Path.Combine(persistentDataPath ?? "", "Tivane");

        /// <summary>Overrides <see cref="DefaultRootPath"/> unless it is empty.</summary>
        public string? RootPath { get; set; }

        public string? CloudSavesRootPath { get; set; }
        public string? AchievementsRootPath { get; set; }
        public string? ModsRootPath { get; set; }

        private string Root => OrDefault(RootPath, DefaultRootPath);

        /// <summary>
        /// Session, player and mods data sit below the ContextId so that contexts sharing a
        /// namespace keep them apart, while the session id, legal cache and achievements are shared
        /// by the namespace.
        /// </summary>
        public string GetPath(FilePath file) => file switch
        {
            FilePath.SessionId => GetPath(context.Namespace, "sessionId"),
            FilePath.SessionData => GetPath(context.Namespace, context.ContextId, "sessionData"),
            FilePath.LegalCache => GetPath(context.Namespace, "legal"),
            FilePath.PlayerData => GetPath(context.Namespace, context.ContextId, "playerData"),
            FilePath.ModsData => GetPath(context.Namespace, context.ContextId, "modsData"),
            FilePath.AchievementsMetadata => GetAchievementsPath(context.Namespace, "achievements", "metadata"),
            FilePath.AchievementsImagedata => GetAchievementsPath(context.Namespace, "achievements", "imagedata"),
            _ => GetPath("default"),
        };

        /// <summary>Joins the non-empty parts below the root.</summary>
        public string GetPath(params string?[] parts) => ResolveInside(Root, parts);

        public string GetAchievementsPath(params string?[] parts) => ResolveInside(OrDefault(AchievementsRootPath, Root), parts);

        public string GetCloudSavesPath(string? relativePath) => ResolveInside(OrDefault(CloudSavesRootPath, GetPath("cloudsaves")), relativePath);

        public string GetModsPath(string? relativePath, Mods.LocalType type)
        {
            var folder = type switch
            {
                Mods.LocalType.Subscribed => SubscribedFolderName,
                Mods.LocalType.WorkInProgress => WorkInProgressFolderName,
                Mods.LocalType.Unmanaged => UnmanagedFolderName,
                _ => "",
            };
            // The type's folder belongs to the root, so '../Unmanaged/x' requested for Subscribed
            // throws instead of reaching the sibling folder.
            return ResolveInside(Path.Combine(OrDefault(ModsRootPath, GetPath(context.Namespace, "mods")), folder), relativePath);
        }

        private static string OrDefault(string? configured, string fallback) => string.IsNullOrEmpty(configured) ? fallback : configured;

        private static string ResolveInside(string root, params string?[] parts)
        {
            // Nulls are dropped, and no parts at all give the root itself. A rooted part discards
            // what precedes it, so an absolute path already inside the root comes back normalized,
            // which lets ReadJSON accept one.
            var requested = Path.Combine([.. parts.OfType<string>()]);
            var fullRoot = Path.GetFullPath(root);
            var path = Path.GetFullPath(Path.Combine(fullRoot, requested));
            var relative = Path.GetRelativePath(fullRoot, path);
            // A path on another Windows drive stays rooted. Comparing the whole first segment lets
            // a name such as '..data' pass, while 'a/../../b' becomes '../b' and is refused.
            var leavesRoot = Path.IsPathRooted(relative) || relative.Split(Path.DirectorySeparatorChar)[0] == "..";
            return leavesRoot ? throw new ArgumentException($"The path '{requested}' is outside '{fullRoot}'.") : path;
        }
    }
}
