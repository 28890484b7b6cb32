namespace ZRQ;

public static partial class SDK
{
    public sealed partial class Mods
    {
        /// <summary>One version of a mod. Each operation fills the members that its source has; the others keep their defaults.</summary>
        public class Mod
        {
            /// <summary>0 for a mod that was never published; -1 if the platform sent something other than a number.</summary>
            public int ModId { get; set; }

            /// <summary>The key of the mod's files on the platform. For a work-in-progress mod it is the GUID.</summary>
            public string? Name { get; set; }

            public string? DisplayName { get; set; }
            public string? Author { get; set; }
            public string? ShortDescription { get; set; }
            public string? LongDescription { get; set; }
            public string? RequiredGameVersion { get; set; }
            public string? LatestVersion { get; set; }

            /// <summary>A whole number: the version that is subscribed, installed or described.</summary>
            public string? Version { get; set; }

            /// <summary>A URL.</summary>
            public string? ThumbnailPath { get; set; }

            /// <summary>Of the content, in bytes; 0 when unknown.</summary>
            public ulong Size { get; set; }

            public List<string>? Tags { get; set; }
            public int Rating { get; set; }
            public int RatingsTotal { get; set; }
            public ModState State { get; set; }
            public List<Loadout>? Loadouts { get; set; }

            /// <summary>Null when the device has no copy.</summary>
            public LocalData? LocalData { get; set; }

            public DateTime? LatestUpdate { get; set; }

            internal Loadout? FindLoadout(int loadoutId) => Loadouts?.Find(loadout => loadout.LoadoutId == loadoutId);
        }

        /// <summary>Everything that the platform shows on a mod's page.</summary>
        public sealed class ModDetails : Mod
        {
            /// <summary>Names the mod's files when asking for a download address.</summary>
            public string? RepositoryPath { get; set; }

            public List<Screenshot>? Screenshots { get; set; }

            /// <summary>A colour, such as "#000000".</summary>
            public string? Background { get; set; }

            public List<ModDependency>? Dependencies { get; set; }
            public List<Change>? Changelog { get; set; }
            public string? ForumLink { get; set; }
            public ActionsAllowed? Actions { get; set; }
            public int SubscriptionsTotal { get; set; }

            /// <summary>The URLs of a screenshot and of its preview.</summary>
            public sealed class Screenshot
            {
                public string? Image { get; set; }
                public string? Thumbnail { get; set; }
            }

            /// <summary>The changelog entry of one version.</summary>
            public sealed class Change
            {
                public string? Version { get; set; }
                public DateTime? ReleasedDate { get; set; }
                public string? Details { get; set; }
                public ulong Size { get; set; }
            }

            /// <summary>What the platform lets the current player do with the mod.</summary>
            public sealed class ActionsAllowed
            {
                public bool Edit { get; set; }
                public bool Install { get; set; }
                public bool Enable { get; set; }
                public bool Rate { get; set; }
                public bool Upload { get; set; }
                public bool Download { get; set; }
                public bool ViewDisabled { get; set; }
                public bool SelectVersion { get; set; }
                public bool Reorder { get; set; }
                public bool Loadouts { get; set; }
            }
        }

        /// <summary>A mod's entry in one loadout, a numbered set of the player's mods. The platform calls it an activation set; the default is 0.</summary>
        public sealed class Loadout
        {
            public int LoadoutId { get; set; }
            public string? Name { get; set; }
            public DateTime? SubscribedDate { get; set; }
            public bool ModIsEnabled { get; set; }
            public string? Version { get; set; }

            /// <summary>The position in the load order; -1 for none.</summary>
            public int ActivationOrder { get; set; }
        }

        /// <summary>Where a mod is stored on the device. The file names are relative to the folder.</summary>
        public sealed class LocalData
        {
            public LocalType LocalType { get; set; }
            public string? FolderAbsolutePath { get; set; }
            public string? ContentFilename { get; set; }
            public string? ThumbnailFilename { get; set; }
            public List<string>? ScreenshotsFilenames { get; set; }
        }

        /// <summary>Something that a mod requires. Downloadable content is identified by its display name.</summary>
        public class ModDependency
        {
            public int Id { get; set; }
            public string? DisplayName { get; set; }
            public DependencyType Type { get; set; }
        }

        /// <summary>One entry of a load order.</summary>
        public sealed class ModActivation
        {
            public int ModId { get; set; } = -1;
            public int ActivationOrder { get; set; } = -1;
        }
    }
}
