namespace ZRQ;

public static partial class SDK
{
    /// <summary>The player's display names: one in this game, and a social one that all of the publisher's games share.</summary>
    public sealed class Profile(InternalContext context) : Service
    {
        public InternalProfile InternalProfile { get; } = new(context);

        public Task<SDK.Result> CreateGameDisplayName(string? displayName) => InternalProfile.CreateGameDisplayName(displayName);
        public Task<SDK.Result> CreateSocialDisplayName(string? displayName) => InternalProfile.CreateSocialDisplayName(displayName);
        public Task<Result.Get> Get() => InternalProfile.Get();

        /// <summary>The results of the profile operations.</summary>
        public static class Result
        {
            /// <summary>The profile in one namespace. The display name is null until the player has created one.</summary>
            public sealed record Profile(string? DisplayName, bool IsBanned, bool Developer);

            /// <summary>Both profiles of the player; they are null after a failure.</summary>
            public sealed class Get : SDK.Result
            {
                public Profile? Game { get; set; }
                public Profile? Social { get; set; }
            }
        }
    }
}
