/*
 * Holds the route templates as constants and builds finished routes from them. A builder first
 * fills the path placeholders through RouteValues, which escapes each value and throws on an empty
 * one, "." or "..", and then adds any query through RouteQueryBuilder. The path has to come first,
 * because With takes a string, while WithQueryParam returns a builder that only Build turns back
 * into one. A placeholder named in a builder must match its template exactly: a mismatch replaces
 * nothing and leaves the braces in the route without an error. Some constants hold the same text,
 * so a route alone does not always identify an operation.
 */
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Singleton.RecurrentReward;
using Nimbral.Common.Balancing.Model.Tutorial;
using Nimbral.Common.Social;
using Nimbral.Common.User;

namespace Nimbral.Common;

/// <summary>
/// Routes of the platform API, relative to its base address and shared by client and backend. Each domain has one class
/// with its templates and their builder methods.
/// </summary>
public static class Routes
{
    /// <summary>Logging in. Served by <c>PlayerRoutes</c>.</summary>
    public static class Authentication
    {
        /// <summary>
        /// The compiler copies constants into each assembly that uses them, so a changed route
        /// takes effect only after both client and backend are rebuilt.
        /// </summary>
        public const string Authenticate = "authentication";
        public const string AuthenticateWithoutValidation = "authenticationWithoutValidation";
    }

    /// <summary>Content and tuning values. Served by <c>BalancingRoutes</c>.</summary>
    public static class Balancing
    {
        public const string Get = "balancing";
        public const string DebugList = "balancing/version";
        /// <summary>
        /// The asterisk makes this a catch-all parameter in ASP.NET Core routing, so it matches the
        /// rest of the path, slashes included.
        /// </summary>
        public const string DebugGet = "balancing/version/{*version}";

        /// <summary>
        /// WithPath keeps the slashes and escapes each part by itself, so "a/b c" gives
        /// "balancing/version/a/b%20c". An empty part, as in "a//b", throws.
        /// </summary>
        public static string BuildDebugGet(string version) => DebugGet.WithPath("{*version}", version);
    }

    /// <summary>Guest accounts, names and public profiles. Served by <c>PlayerRoutes</c>.</summary>
    public static class User
    {
        public const string Create = "user";
        public const string ReadOther = "user/{id}";
        public const string UpdateName = "user/{id}/name/{name}";
        public const string Ban = "user/{id}/ban/{bannedUntil}";
        public const string UnBan = "user/{id}/unban";

        public static string BuildRead(UserId userId) => ReadOther.With("{id}", userId);

        /// <summary>
        /// The two values can be filled in one after the other because escaping turns braces into
        /// %7B and %7D, so an id can't bring in a "{name}" for the second call to replace. A name
        /// "a/b" becomes "a%2Fb" and stays one segment.
        /// </summary>
        public static string BuildUpdateName(UserId userId, string name) =>
            UpdateName.With("{id}", userId).With("{name}", name);

        /// <summary>
        /// The time is sent as a Windows file time and not as Unix milliseconds. A local time is
        /// converted to UTC first, and a date before 1601 throws.
        /// </summary>
        public static string BuildBan(UserId userId, DateTime bannedUntil) =>
            Ban.With("{id}", userId).With("{bannedUntil}", RouteValues.FileTime(bannedUntil));

        public static string BuildUnBan(UserId userId) => UnBan.With("{id}", userId);
    }

    /// <summary>Reading the player's items, buying packs and exchanging currency. Served by <c>InventoryRoutes</c>.</summary>
    public static class Inventory
    {
        public const string Read = "inventory";
        public const string Upgrade = "inventory/upgrade";
        public const string ChangeQuantity = "inventory/changequantity";
        public const string ChangeLevel = "inventory/changelevel";
        public const string LevelUp = "inventory/levelup";
    }

    /// <summary>The platform's generic leaderboards. The backend serves the game's own ones instead.</summary>
    public static class Leaderboard
    {
        public const string Rank = "leaderboard/{leaderboard}/rank";
        public const string Get = "leaderboard/{leaderboard}";
        public const string GetAround = "leaderboard/{leaderboard}/around";
        public const string SetScore = "leaderboard/{leaderboard}";

        /// <summary>
        /// Leaderboard "x" and score 5 give "leaderboard/x/rank?score=5"; BuildGetRank gives the
        /// same path without the score.
        /// </summary>
        public static string BuildRank(string leaderboard, long score) =>
            BuildGetRank(leaderboard).WithQueryParam("score", score).Build();

        public static string BuildGetRank(string leaderboard) => Rank.With("{leaderboard}", leaderboard);

        /// <summary>
        /// The int arguments widen to the long overload of WithQueryParam, which formats them with
        /// the invariant culture, so the route does not depend on the device's language.
        /// </summary>
        public static string BuildGet(string leaderboard, int startRank, int pageSize) =>
            Get.With("{leaderboard}", leaderboard)
                .WithQueryParam("startRank", startRank)
                .WithQueryParam("pageSize", pageSize)
                .Build();

        public static string BuildGetAround(string leaderboard, int pageSize) =>
            GetAround.With("{leaderboard}", leaderboard).WithQueryParam("pageSize", pageSize).Build();

        public static string BuildSetScore(string leaderboard) => SetScore.With("{leaderboard}", leaderboard);
    }

    /// <summary>Founding, finding and joining clubs. The backend does not serve them.</summary>
    public static class Club
    {
        public const string Create = "club";
        public const string Get = "club";
        public const string Update = "club";
        public const string GetMy = "club/my";
        public const string Delete = "club/{clubId}";
        public const string Search = "club/search/{searchString}";
        public const string TryJoin = "club/join/try";
        public const string JoinAccept = "club/join/accept";
        public const string JoinDeclined = "club/join/declined";
        public const string Leave = "club/leave";
        public const string Invite = "club/invite";
        public const string Requests = "club/requests/{clubId}";
        public const string Remove = "club/remove";
        public const string Recommended = "club/recommended";
        public const string ChangeRole = "club/changeRole";

        /// <summary>
        /// The id goes into the query, because this template has no placeholder. Unlike a path
        /// segment it may be empty, which gives "club?clubId=" and no exception.
        /// </summary>
        public static string BuildGet(string clubId) => Get.WithQueryParam("clubId", clubId).Build();

        /// <summary>
        /// The text fills a path segment, so an empty search throws. "red fox" gives
        /// "club/search/red%20fox".
        /// </summary>
        public static string BuildSearch(string searchString) => Search.With("{searchString}", searchString);

        public static string BuildGetRequests(string clubId) => Requests.With("{clubId}", clubId);

        /// <summary>
        /// Gives the same route as BuildGetRequests, so only something outside the route, such as
        /// the HTTP method, can tell the two requests apart.
        /// </summary>
        public static string BuildDeleteRequest(string clubId) => Requests.With("{clubId}", clubId);

        public static string BuildDelete(string clubId) => Delete.With("{clubId}", clubId);
    }

    /// <summary>The catalogue and buying from it. Served by <c>ShopRoutes</c>.</summary>
    public static class Shop
    {
        public const string GetAllShops = "shop";
        public const string PurchaseOffer = "shop";
        public const string GetShopList = "shop/list";
        public const string GetShopsById = "shop/ids";
        public const string GetSections = "shop/{shopId}";

        /// <summary>
        /// Ids 3 and 7 give "shop/ids?ids=3&amp;ids=7".
        /// </summary>
        public static string BuildGetShopsById(int[] shopIds) => WithIds(GetShopsById, shopIds);

        /// <summary>
        /// Limits the request to certain sections: shop 5 with sections 1 and 2 gives
        /// "shop/5?ids=1&amp;ids=2". To leave the ids out, call BuildGetShopSections, because an
        /// empty array throws here.
        /// </summary>
        public static string BuildGetSections(int shopId, int[] sectionIds) =>
            WithIds(BuildGetShopSections(shopId), sectionIds);

        public static string BuildGetShopSections(int shopId) => GetSections.With("{shopId}", shopId);

        private static string WithIds(string route, int[] ids)
        {
            // Without this check an empty array would give the bare route, which for a shop's
            // sections is a different valid request, the one from BuildGetShopSections.
            if (ids.Length == 0) throw new InvalidOperationException($"'{route}' needs at least one id");

            var query = new RouteQueryBuilder(route);
            // The returned builder can be ignored, because WithQueryParam changes the builder and
            // returns that same instance. The parameter name is repeated for each id.
            foreach (var id in ids)
                query.WithQueryParam("ids", id);
            return query.Build();
        }
    }

    /// <summary>The runs of challenges. Served by <c>ScheduleRoutes</c>.</summary>
    public static class Scheduling
    {
        public const string List = "scheduling";
        public const string Create = "scheduling";
        public const string Update = "scheduling";
        public const string ListViewable = "scheduling/viewable";

        /// <summary>
        /// Both bounds are file times, whereas the dates in ScheduleEventDto are Unix milliseconds,
        /// so the two can't be compared without conversion.
        /// </summary>
        public static string BuildListViewable(DateTime startTime, DateTime endTime) =>
            ListViewable.WithQueryParam("startTime", RouteValues.FileTime(startTime))
                .WithQueryParam("endTime", RouteValues.FileTime(endTime))
                .Build();
    }

    /// <summary>Lists of downloadable files. The backend does not serve them, because all assets ship with the game.</summary>
    public static class Cdn
    {
        public const string Assets = "cdn/assets/{version}";

        /// <summary>
        /// The version has to fit into one segment: a slash in it becomes %2F, whereas
        /// Balancing.BuildDebugGet keeps slashes as separators.
        /// </summary>
        public static string BuildVersionGet(string version) => Assets.With("{version}", version);
    }

    /// <summary>The player's messages and their rewards. Served by <c>InboxRoutes</c>.</summary>
    public static class InboxMessage
    {
        public const string Create = "inboxmessage";
        public const string List = "inboxmessage";
        public const string Delete = "inboxmessage/{id}";
        public const string MarkAsRead = "inboxmessage/{id}/read";
        public const string MarkAsClaimed = "inboxmessage/{id}/claim";

        /// <summary>
        /// A blank token leaves out the whole query. This overload names its parameter "pageToken",
        /// while the one with a page size sends "paginationToken".
        /// </summary>
        public static string BuildList(string? pageToken) =>
            string.IsNullOrWhiteSpace(pageToken) ? List : List.WithQueryParam("pageToken", pageToken).Build();

        public static string BuildList(string? paginationToken, int pageSize) => Paged(List, paginationToken, pageSize);

        public static string BuildDelete(string messageId) => Delete.With("{id}", messageId);

        public static string BuildMarkAsRead(string messageId) => MarkAsRead.With("{id}", messageId);

        public static string BuildMarkAsClaimed(string messageId) => MarkAsClaimed.With("{id}", messageId);
    }

    /// <summary>Chat rooms and their messages. The backend does not serve them.</summary>
    public static class Chat
    {
        public const string ChannelAuth = "channel/auth";
        public const string GetMessages = "chat/{id}/messages";
        public const string SaveMessage = "chat/message";
        public const string SaveMessageNoIntegration = "chat/message/no-integration";
        public const string CreateChatRoom = "chat/room";
        public const string UpdateChatRoomMember = "chat/room/member-update";
        public const string CloseChatRoom = "chat/room/close";

        /// <summary>
        /// The room is filled in first, since Paged appends the query to a finished path. Room "r1"
        /// with no token and a page size of 20 gives
        /// "chat/r1/messages?paginationToken=&amp;pageSize=20".
        /// </summary>
        public static string BuildMessages(string roomId, string? paginationToken, int pageSize) =>
            Paged(GetMessages.With("{id}", roomId), paginationToken, pageSize);
    }

    /// <summary>Claims rewards that fall due at fixed intervals. Served by <c>RecurrentRewardRoutes</c>.</summary>
    public static class RecurrentReward
    {
        public const string CheckRewards = "recurrentreward/rewards";
        public const string ResetTimer = "recurrentreward/rewards/{resourceId}/reset";

        public static string BuildResetTimer(ResourceRef<RecurrentRewardResource> reward) =>
            ResetTimer.With("{resourceId}", reward);
    }

    /// <summary>Which lessons the player has finished. Served by <c>TutorialRoutes</c>.</summary>
    public static class Tutorial
    {
        public const string GetTutorialProgression = "tutorial/progression";
        public const string SetTutorialProgression = "tutorial/progression/{resourceId}";
        public const string MarkTutorialProgression = "tutorial/progression/{resourceId}";

        public static string BuildSetTutorialProgression(ResourceRef<TutorialResource> tutorial) =>
            SetTutorialProgression.With("{resourceId}", tutorial);

        /// <summary>
        /// Uses the same path as BuildSetTutorialProgression and adds the module as a query
        /// parameter. An empty module is still written, as "?module=".
        /// </summary>
        public static string BuildMarkTutorialProgression(ResourceRef<TutorialResource> tutorial, string module) =>
            MarkTutorialProgression.With("{resourceId}", tutorial).WithQueryParam("module", module).Build();
    }

    /// <summary>Links to accounts on social networks. The backend does not serve them.</summary>
    public static class Social
    {
        public const string GetProfiles = "social";
        public const string FindUser = "social/{networkId}/find";
        public const string Authorize = "social/{networkId}";

        /// <summary>
        /// The enum is turned into text here because With has no overload that accepts one.
        /// </summary>
        public static string BuildFindUser(SocialNetworkType network) => FindUser.With("{networkId}", network.AsNumberString());

        public static string BuildAuthorize(SocialNetworkType network) => Authorize.With("{networkId}", network.AsNumberString());
    }

    /// <summary>
    /// Writes both parameters in this order whatever their values. A null token becomes
    /// "paginationToken=", so the receiver sees an empty value and not a missing one.
    /// </summary>
    private static string Paged(string route, string? paginationToken, int pageSize) =>
        route.WithQueryParam("paginationToken", paginationToken).WithQueryParam("pageSize", pageSize).Build();
}
