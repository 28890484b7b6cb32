namespace ZRQ;

public static partial class SDK
{
    public sealed partial class Mods
    {
        /// <summary>The results of the mod operations.</summary>
        public static class Result
        {
            /// <summary>One page of search results.</summary>
            public sealed class Search : SDK.Result
            {
                /// <summary>Null after a failure, and when nothing matches.</summary>
                public List<ModSearch>? Mods { get; set; }

                /// <summary>The number of matches on all pages.</summary>
                public int TotalCount { get; set; }

                /// <summary>A mod that was found, with the player's subscription to it.</summary>
                public sealed class ModSearch : Mod
                {
                    public bool IsSubscribed { get; set; }
                    public DateTime? SubscriptionDate { get; set; }
                    public bool IsEnabled { get; set; }
                }
            }

            /// <summary>The details of one mod.</summary>
            public sealed class GetDetails : SDK.Result
            {
                public ModDetails? Mod { get; set; }
            }

            /// <summary>The published versions of one mod.</summary>
            public sealed class GetVersions : SDK.Result
            {
                public List<ModVersion>? Versions { get; set; }
            }

            /// <summary>One published version.</summary>
            public sealed class ModVersion
            {
                public string? Id { get; set; }
                public DateTime? CreatedDate { get; set; }
                public ulong Size { get; set; }
            }

            /// <summary>Mods that are required, or that could be.</summary>
            public sealed class ModDependencies : SDK.Result
            {
                public List<ModDependency> Dependencies { get; set; } = [];
            }

            /// <summary>A required mod, with the player's subscription to it.</summary>
            public sealed class ModDependency : Mods.ModDependency
            {
                public ulong Size { get; set; }
                public int ActivationOrder { get; set; }
                public bool IsSubscribed { get; set; }
                public ModState State { get; set; }
            }

            /// <summary>The platform's mod settings for this game.</summary>
            public sealed class GetGameData : SDK.Result
            {
                /// <summary>The extension of downloaded content files, without the dot.</summary>
                public string? Extension { get; set; }

                public List<string> Tags { get; set; } = [];
            }

            /// <summary>The mods of a loadout.</summary>
            public sealed class List : SDK.Result
            {
                public List<Mod> Mods { get; set; } = [];
            }

            /// <summary>The id of a newly published mod.</summary>
            public sealed class Publish : SDK.Result
            {
                public int ModId { get; set; }
            }

            /// <summary>The version that an update created.</summary>
            public sealed class PublishUpdate : SDK.Result
            {
                public int ModVersion { get; set; }
                public ModState State { get; set; }
            }

            /// <summary>A mod's average after the player rated it.</summary>
            public sealed class Rate : SDK.Result
            {
                public int AverageRating { get; set; }
            }

            /// <summary>The player's own rating of a mod.</summary>
            public sealed class GetUserRating : SDK.Result
            {
                public int Rating { get; set; }
            }

            /// <summary>A new work-in-progress mod and the folder for its files.</summary>
            public sealed class Register : SDK.Result
            {
                public string? Guid { get; set; }
                public string? Path { get; set; }
            }

            /// <summary>The platform's default load order, first mod first.</summary>
            public sealed class ResetActivationOrder : SDK.Result
            {
                public List<ModActivation> OrderList { get; set; } = [];
            }
        }
    }
}
