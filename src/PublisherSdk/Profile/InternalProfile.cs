using ZRQ.Network;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>Implements <see cref="Profile"/>.</summary>
    public sealed class InternalProfile : InternalService
    {
        private const string ProfilesPath = "profiles";
        private const string SocialNamespace = "social";

        public InternalProfile(InternalContext context) : base("Profile", context) => context.InternalProfile = this;

        public async Task<Result> CreateGameDisplayName(string? displayName) => InternalContext.LoggedIn
            ? await PerformCreateProfileDisplayName(new(displayName, InternalContext.Namespace), BeginFlow("Profile.CreateGameDisplayName", null))
            : NotLoggedIn("create a game profile");

        public async Task<Result> CreateSocialDisplayName(string? displayName) => InternalContext.LoggedIn
            ? await PerformCreateProfileDisplayName(new(displayName, SocialNamespace), BeginFlow("Profile.CreateSocialDisplayName", null))
            : NotLoggedIn("create a social profile");

        public async Task<Profile.Result.Get> Get()
        {
            if (!InternalContext.LoggedIn) return NotLoggedIn<Profile.Result.Get>("retrieve a game profile");
            var flow = BeginFlow("Profile.Get", null);

            var game = await GetProfileForNamespace(InternalContext.Namespace, flow);
            if (!game.IsAnswer) return CastResult<Profile.Result.Get>(game);

            var social = await GetProfileForNamespace(SocialNamespace, flow);
            if (!social.IsAnswer) return CastResult<Profile.Result.Get>(social);
            return new Profile.Result.Get { Success = true, Game = game.Profile, Social = social.Profile };
        }

        private async Task<Result> PerformCreateProfileDisplayName(_Create createRequest, FlowData flow)
        {
            var request = Request(flow).SetRestMethod(HTTP.RESTMethod.POST).SetPath(ProfilesPath).SetAuthHeader().SetBody(createRequest);
            return Parse(await request.Send(), flow).GetResultObject();
        }

        private async Task<_Profile> GetProfileForNamespace(string profileNamespace, FlowData flow)
        {
            var request = Request(flow).SetPath(ProfilesPath).AddParameterToPath("namespace", profileNamespace).SetAuthHeader();
            var reply = Parse<_Get>(await request.Send(), flow);
            var result = reply.GetResultObject<_Profile>();
            var body = reply.ParseResponse();
            result.Profile = new Profile.Result.Profile(body?.username, ParseBool(body?.isBanned), ParseBool(body?.developer));
            return result;
        }

        private sealed record _Create(string? username, string @namespace);

        private sealed class _Get : _defaultHTTPBody
        {
            public string? username { get; set; }
            public string? isBanned { get; set; }
            public string? developer { get; set; }
        }

        private sealed class _Profile : Result
        {
            public Profile.Result.Profile? Profile { get; set; }

            /// <summary>True also when the player has no profile, which is not a failure of the look-up.</summary>
            public bool IsAnswer => Success || Error == Error.NotFound.NoProfile;
        }
    }
}
