namespace ZRQ;

public static partial class SDK
{
    public sealed partial class InternalMods
    {
        /// <summary>The results that the mod operations pass to each other.</summary>
        private static class _Result
        {
            public sealed class Cached : Result
            {
                public string? Version { get; set; }
            }

            public sealed class Download : Result
            {
                public string? ContentFilename { get; set; }
                public string? ThumbnailFilename { get; set; }
                public List<string> ScreenshotsFilenames { get; set; } = [];
            }

            public sealed class DownloadUrl : Result
            {
                public string? Url { get; set; }
            }

            public sealed class ListSubscribed : Result
            {
                public List<Mods.Mod> Mods { get; set; } = [];
            }
        }

        /// <summary>The request bodies. Member names are the JSON keys, in the order in which they are written.</summary>
        private static class _Request
        {
            public sealed record _Search(
                string[] osList, string arch, string[] gameNames, string? searchQuery, string? author, List<string>? tags, int? page, int? pageSize,
                string sortBy, string orderBy, bool? onlyModsByMe, bool includeDependants);

            public sealed record _DependencyCandidates(int? modId, string? searchString, int? amount);

            public sealed record _Publish(
                string modName, string? displayName, string gameName, string os, string arch, string? recommendedGameVersion, string? shortDescription,
                string? longDescription, List<string>? tags, string? contentFileName, string? thumbnail, List<string>? screenshotNames,
                string backgroundColor, List<_PublishDependency> dependencies, string? forumLink);

            public sealed record _PublishUpdate(
                string modId, string? os, string arch, string? recommendedGameVersion, string? shortDescription, string? longDescription,
                List<string>? tags, string? contentFileName, string? thumbnail, List<string>? screenshotsToAdd, List<string>? screenshotsToRemove,
                string? backgroundColor, List<_PublishDependency> dependencies, string? changelogEntry, string? forumLink);

            public sealed record _PublishDependency(string type, string? value);

            public sealed record _Unpublish(string modId);

            public sealed record _UserRating(int rating);

            public sealed record _Report(string modId, string reason, string? description);

            public sealed record _ActivationOrder(int activationSetId, List<_ModOrderPair> mods);

            public sealed record _ModOrderPair(int id, int order);

            public sealed record _ResetActivationOrder(int activationSetId, string gameName);
        }

        /// <summary>The members of the responses that the SDK reads. A mod id is a string in some and a number in others.</summary>
        private static class _Response
        {
            public abstract class _ModSummary
            {
                public string? modId, name, displayName, shortDescription, displayImagePath, requiredVersion, state;
                public Dictionary<string, string?>? metadata;
            }

            public abstract class _CatalogueEntry : _ModSummary
            {
                public string? author, modVersion;
                public List<string>? tags;
                public int rating, ratingsTotal;
            }

            public sealed class _Search : _defaultHTTPBody
            {
                public _Mod?[]? mods;
                public int totalCount;

                public sealed class _Mod : _CatalogueEntry
                {
                    public string? installed, preferredVersion;
                    public bool enabled;
                }
            }

            public sealed class _DetailsFilter : _defaultHTTPBody
            {
                public _Details? modDetail;
            }

            public sealed class _Details : _CatalogueEntry
            {
                public string? longDescription, repositoryPath, background, forumLink;
                public _Screenshot?[]? screenshots;
                public _Requirement?[]? requirements;
                public _Change?[]? changelog;
                public _Loadout?[]? installedActivationSets;
                public _Actions? actions;
                public int subscriptions;

                public sealed class _Screenshot
                {
                    public string? image, thumbnail;
                }

                public sealed class _Requirement
                {
                    public string? id, productType, name;
                }

                public sealed class _Change
                {
                    public string? modVersion, released, details;
                    public ulong size;
                }

                public sealed class _Actions
                {
                    public bool canEdit, canInstall, canEnable, canRate, canUpload, canDownload, canViewDisabled, canSelectVersion, canReorder, activationSets;
                }

                public sealed class _Loadout
                {
                    public int id;
                    public string? installed, preferredVersion;
                    public bool enabled;
                }
            }

            public sealed class _ModVersion : _defaultHTTPBody
            {
                public _Version?[]? modVersions;
            }

            public sealed class _Version
            {
                public string? id, created;
                public ulong size;
            }

            public sealed class _Dependencies : _defaultHTTPBody
            {
                public _Dependency?[]? mods;

                public sealed class _Dependency
                {
                    public int modId, activationOrder;
                    public string? displayName, state;
                    public ulong size;
                    public bool installed;
                }
            }

            public sealed class _DependencyCandidates : _defaultHTTPBody
            {
                public _Dependency?[]? mods;

                public sealed class _Dependency
                {
                    public int id;
                    public string? name;
                }
            }

            public sealed class _GetGameData : _defaultHTTPBody
            {
                public _Game?[]? games;

                public sealed class _Game
                {
                    public string? extension, name;
                    public List<string>? tags;
                }
            }

            public sealed class _Rating : _defaultHTTPBody
            {
                public int rating;
            }

            public sealed class _Publish : _defaultHTTPBody
            {
                public int modId;
            }

            public sealed class _PublishUpdate : _defaultHTTPBody
            {
                public int modVersion;
                public string? state;
            }

            public sealed class _ResetActivationOrder : _defaultHTTPBody
            {
                public _ModOrderPair?[]? mods;

                public sealed class _ModOrderPair
                {
                    public int id, order;
                }
            }

            public sealed class _Subscribed : _defaultHTTPBody
            {
                /// <summary>One row per mod and loadout.</summary>
                public _Mod?[]? mods;

                public sealed class _Mod : _ModSummary
                {
                    public string? installed, latestVersion, activationSetName, preferredVersion, latestUpdate;
                    public int activationSetId, activationOrder;
                    public bool enabled;
                }
            }

            public sealed class _GetDownloadUrl : _defaultHTTPBody
            {
                public string? prepend, append;
            }
        }
    }
}
