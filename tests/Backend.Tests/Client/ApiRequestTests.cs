/*
 * Checks what the client API classes send, using a local server that records each request. The
 * table _operations pairs a call with its expected request line and body; one test runs all rows
 * over a single connection and takes one recorded request from the server after each call. The
 * table Unsendable holds calls with unusable arguments, and each of them gets its own server, must
 * fail through its task and must leave nothing recorded. A new operation is covered by adding a
 * row to _operations.
 */
using Nimbral.ClientAPI.Balancing;
using Nimbral.ClientAPI.Cdn;
using Nimbral.ClientAPI.Chat;
using Nimbral.ClientAPI.Club;
using Nimbral.ClientAPI.Http;
using Nimbral.ClientAPI.InboxMessage;
using Nimbral.ClientAPI.Inventory;
using Nimbral.ClientAPI.Leaderboard;
using Nimbral.ClientAPI.RecurrentReward;
using Nimbral.ClientAPI.Scheduling;
using Nimbral.ClientAPI.Shop;
using Nimbral.ClientAPI.Social;
using Nimbral.ClientAPI.Tutorial;
using Nimbral.ClientAPI.User;
using Nimbral.Common.Authentication;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton.RecurrentReward;
using Nimbral.Common.Balancing.Model.Tutorial;
using Nimbral.Common.Chat;
using Nimbral.Common.Club;
using Nimbral.Common.InboxMessage.Entities;
using Nimbral.Common.Inventory;
using Nimbral.Common.Inventory.Cheat;
using Nimbral.Common.Scheduling.Cheat;
using Nimbral.Common.Scheduling.Model;
using Nimbral.Common.Shop.Requests;
using Nimbral.Common.Social;
using Nimbral.Common.Social.Dtos;
using Nimbral.Common.User;
using Vantor.ClientAPI.Challenge;
using Vantor.ClientAPI.Leaderboard;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Challenge;
using Vantor.Common.Challenge.Cheat;

namespace Nimbral.Tests.Client;

/// <summary>What each operation puts on the wire: method, path, query and the bytes of its body.</summary>
public sealed class ApiRequestTests
{
    /// <summary>
    /// Written in lower case, the form in which the routes carry it. The challenge, the tutorial
    /// and the recurrent reward all share it.
    /// </summary>
    private const string Id = "6f1c2d3e-0a4b-4c5d-8e9f-a0b1c2d3e4f5";

    /// <summary>
    /// Usually a route segment, but PickEventToVote sends it as the query value previousChallenge
    /// and leaves the whole query out when it is null.
    /// </summary>
    private static readonly ResourceRef<ChallengeResource> _challenge = ResourceRef<ChallengeResource>.Of(Id);
    /// <summary>
    /// Appears in routes as plain decimal, as in challenge/381. Vote is different: there the run is
    /// optional and goes into the query as eventId=381, or is left out when null.
    /// </summary>
    private static readonly ScheduleEventId _run = new(381);
    /// <summary>
    /// Plain text in a route, but a nested message in a body: in 0a 05 0a 03 75 2d 31, field 1
    /// holds 5 bytes, whose own field 1 holds the 3 bytes of "u-1".
    /// </summary>
    private static readonly UserId _user = UserId.Of("u-1");

    /// <summary>
    /// Line is the method, a space and the path with its query, without a leading slash. Body is
    /// protobuf in hex, where a tag byte is the field number times 8 plus the wire type. In 0a 03
    /// 46 6f 78, 0a is field 1 with a length, 03 is that length and the rest spells "Fox". The
    /// level-up body nests further: 08 07 is the map key 7, and 12 02 08 02 is its value with
    /// target level 2. An empty text means that no body bytes are sent.
    /// </summary>
    private static readonly List<(Func<IRestServiceAsync, Task> Call, string Line, string Body)> _operations =
    [
        (s => new UserApiAsync(s).CreateUser(new CreateUserRequest { Name = "Fox" }), "POST user", "0a 03 46 6f 78"),
        (s => new UserApiAsync(s).Authenticate(new LoginRequest { UserId = "u" }), "POST authentication", "0a 01 75"),
        (s => new UserApiAsync(s).AuthenticateWithoutValidation(new LoginRequest { UserId = "u" }),
            "POST authenticationWithoutValidation", "0a 01 75"),
        (s => new UserApiAsync(s).ChangeName(_user, "Blue Fox/../b"), "PUT user/u-1/name/Blue%20Fox%2F..%2Fb", ""),
        (s => new UserApiAsync(s).FindUser(_user), "GET user/u-1", ""),
        (s => new UserApiAsync(s).Ban(_user, new DateTime(1601, 1, 1, 0, 0, 1)), "PUT user/u-1/ban/10000000", ""),
        (s => new UserApiAsync(s).UnBan(_user), "PUT user/u-1/unban", ""),
        (s => new BalancingApiAsync(s).GetBalancing(), "GET balancing", ""),
        (s => new BalancingApiAsync(s).DebugListVersions(), "GET balancing/version", ""),
        (s => new BalancingApiAsync(s).DebugGetBalancing("release/4 2"), "GET balancing/version/release/4%202", ""),
        (s => new InventoryApiAsync(s).ReadInventory(), "GET inventory", ""),
        (s => new InventoryApiAsync(s).LevelUp(new LevelUpRequest { LevelUps = new() { [7] = new() { TargetLevel = 2 } } }),
            "POST inventory/levelup", "0a 06 08 07 12 02 08 02"),
        (s => new InventoryApiAsync(s).Upgrade(new UpgradeRequest()), "POST inventory/upgrade", "0a 02 0a 00"),
        (s => new InventoryApiAsync(s).ChangeQuantity(Change(-3)), "POST inventory/changequantity",
            "0a 0f 0a 02 0a 00 10 fd ff ff ff ff ff ff ff ff 01"),
        (s => new InventoryApiAsync(s).ChangeLevel(new ChangeLevelRequest()), "POST inventory/changelevel", ""),
        (s => new ShopApiAsync(s).GetAllShops(), "GET shop", ""),
        (s => new ShopApiAsync(s).GetShopList(), "GET shop/list", ""),
        (s => new ShopApiAsync(s).GetShopsById([3, 7]), "GET shop/ids?ids=3&ids=7", ""),
        (s => new ShopApiAsync(s).GetSections(2, [1, 4]), "GET shop/2?ids=1&ids=4", ""),
        (s => new ShopApiAsync(s).Purchase(new PurchaseRequest { ShopId = 1, SectionId = 2, OfferId = 3 }),
            "POST shop", "08 01 10 02 18 03"),
        (s => new SchedulingApiAsync(s).CreateEvent(new CreateEventRequest()), "POST scheduling", ""),
        (s => new SchedulingApiAsync(s).UpdateEvent(new UpdateEventRequest()), "PUT scheduling", ""),
        (s => new SchedulingApiAsync(s).ListEvents(), "GET scheduling", ""),
        (s => new SchedulingApiAsync(s).ListViewableEvents(new DateTime(2020, 4, 29, 15, 29, 0), new DateTime(2020, 4, 30, 15, 29, 0)),
            "GET scheduling/viewable?startTime=132326477400000000&endTime=132327341400000000", ""),
        (s => new InboxMessageApiAsync(s).Create(new InboxMessageDto()), "POST inboxmessage", "18 00 28 00"),
        (s => new InboxMessageApiAsync(s).List(null, 100), "GET inboxmessage?paginationToken=&pageSize=100", ""),
        (s => new InboxMessageApiAsync(s).List("a&b", 20), "GET inboxmessage?paginationToken=a%26b&pageSize=20", ""),
        (s => new InboxMessageApiAsync(s).Delete("m"), "DELETE inboxmessage/m", ""),
        (s => new InboxMessageApiAsync(s).MarkAsRead("m"), "POST inboxmessage/m/read", ""),
        (s => new InboxMessageApiAsync(s).MarkAsClaimed("m"), "POST inboxmessage/m/claim", ""),
        (s => new TutorialApiAsync(s).GetTutorialProgressions(), "GET tutorial/progression", ""),
        (s => new TutorialApiAsync(s).DebugSetTutorialProgression(Tutorial, new HashSet<string>(), false),
            $"PUT tutorial/progression/{Id}", "0a 02 0a 00 18 00"),
        (s => new TutorialApiAsync(s).MarkTutorialProgression(Tutorial, "Intro"),
            $"POST tutorial/progression/{Id}?module=Intro", ""),
        (s => new RecurrentRewardApiAsync(s).CheckRewards(), "POST recurrentreward/rewards", ""),
        (s => new RecurrentRewardApiAsync(s).ResetTimer(ResourceRef<RecurrentRewardResource>.Of(Id)),
            $"POST recurrentreward/rewards/{Id}/reset", ""),
        (s => new ChallengeApiAsync(s).SubmitEntry(_run, _challenge, Design), $"PUT challenge/381/{Id}",
            "0a 02 ff d8 1a 06 0a 02 0a 00 10 03"),
        (s => new ChallengeApiAsync(s).PickEventToVote(null), "GET challenge/pick", ""),
        (s => new ChallengeApiAsync(s).PickEventToVote(_challenge), $"GET challenge/pick?previousChallenge={Id}", ""),
        (s => new ChallengeApiAsync(s).VoteOptions(_run, _challenge), $"GET challenge/381/{Id}/options", ""),
        (s => new ChallengeApiAsync(s).Vote(null, _challenge, new ChallengeVoteRequest { VotesFor = [_user] }),
            $"POST challenge/{Id}/vote", "0a 05 0a 03 75 2d 31"),
        (s => new ChallengeApiAsync(s).Vote(_run, _challenge, new ChallengeVoteRequest()),
            $"POST challenge/{Id}/vote?eventId=381", ""),
        (s => new ChallengeApiAsync(s).RateSubmission(_run, _challenge), $"POST challenge/381/{Id}/rate", ""),
        (s => new ChallengeApiAsync(s).ClaimReward(_run, _challenge), $"POST challenge/381/{Id}/claim", ""),
        (s => new ChallengeApiAsync(s).ListUserSubmissions(), "GET challenge/me", ""),
        (s => new ChallengeApiAsync(s).ListTopSubmissions(_run, _challenge), $"GET challenge/381/{Id}", ""),
        (s => new ChallengeApiAsync(s).DebugPutEntry(_run, _challenge, "u", new ChallengeDebugPutSubmissionRequest()),
            $"PUT challenge/cheat/381/{Id}/u", "60 00"),
        (s => new ChallengeApiAsync(s).DebugListEventSubmissions(_run, _challenge), $"GET challenge/cheat/381/{Id}", ""),
        (s => new ChallengeApiAsync(s).DebugEventDelete(_run, _challenge), $"DELETE challenge/cheat/381/{Id}", ""),
        (s => new ChallengeApiAsync(s).DebugRateSubmission(_run, _challenge, -1),
            $"POST challenge/381/{Id}/debug/rate?rating=-1", ""),
        (s => new VantorVantorLeaderboardApiAsync(s).UserAllstar(0), "GET vantor/leaderboard/user/allstar", ""),
        (s => new VantorVantorLeaderboardApiAsync(s).UserValue(40), "GET vantor/leaderboard/user/value?startRank=40", ""),
        (s => new VantorVantorLeaderboardApiAsync(s).Challenge(_run, _challenge, 50),
            $"GET vantor/leaderboard/challenge/381/{Id}?startRank=50", ""),
        (s => new VantorVantorLeaderboardApiAsync(s).RecentChallenges(-5), "GET vantor/leaderboard/challenge", ""),
        (s => new VantorVantorLeaderboardApiAsync(s).SetRatingScore(_user, -7), "PUT vantor/leaderboard/rating",
            "0a 05 0a 03 75 2d 31 10 f9 ff ff ff ff ff ff ff ff 01"),
        (s => new VantorVantorLeaderboardApiAsync(s).SetValueScore(_user, 1), "PUT vantor/leaderboard/value",
            "0a 05 0a 03 75 2d 31 10 01"),
        (s => new VantorVantorLeaderboardApiAsync(s).UnrankUser(_user), "DELETE vantor/leaderboard/unrank/u-1", ""),
        (s => new VantorVantorLeaderboardApiAsync(s).UnrankChallenge(_run, _challenge, _user),
            $"DELETE vantor/leaderboard/challenge/unrank/381/{Id}/u-1", ""),
        (s => new VantorVantorLeaderboardApiAsync(s).DebugUserLeaderboard("weekly", 0),
            "GET vantor/leaderboard/user/debug/weekly?startRank=0", ""),
        (s => new CdnApiAsync(s).GetAssets("1.4.0"), "GET cdn/assets/1.4.0", ""),
        (s => new LeaderboardApiAsync(s).Rank("weekly", -3), "PUT leaderboard/weekly/rank?score=-3", ""),
        (s => new LeaderboardApiAsync(s).GetRank("a/b"), "GET leaderboard/a%2Fb/rank", ""),
        (s => new LeaderboardApiAsync(s).GetPage("weekly", 0, 50), "GET leaderboard/weekly?startRank=0&pageSize=50", ""),
        (s => new LeaderboardApiAsync(s).GetAround("weekly", 10), "GET leaderboard/weekly/around?pageSize=10", ""),
        (s => new SocialProfileApiAsync(s).GetProfiles(), "GET social", ""),
        (s => new SocialProfileApiAsync(s).FindUser(SocialNetworkType.Google, new() { SocialProfileCredentials = Credentials }),
            "POST social/2/find", "0a 06 0a 01 69 12 01 74"),
        (s => new SocialProfileApiAsync(s).Authorize(SocialNetworkType.Apple, new() { SocialProfileCredentials = Credentials }),
            "PUT social/3", "0a 06 0a 01 69 12 01 74"),
        (s => new ClubApiAsync(s).Get("c&1"), "GET club?clubId=c%261", ""),
        (s => new ClubApiAsync(s).GetMyClub(), "GET club/my", ""),
        (s => new ClubApiAsync(s).Delete("c1"), "DELETE club/c1", ""),
        (s => new ClubApiAsync(s).Create(new() { Name = "n", Description = "d", Icon = "i", Locale = "l", MetaData = new() { Level = 2 } }),
            "POST club", "0a 01 6e 12 01 64 1a 01 69 20 00 2a 01 6c 32 08 08 00 10 02 18 00 20 00"),
        (s => new ClubApiAsync(s).Update(new() { Id = "c", Name = "n", Description = "d", Icon = "i", ClubAccessLevel = ClubAccessLevel.Private }),
            "PUT club", "0a 01 63 12 01 6e 1a 01 64 22 01 69 28 01"),
        (s => new ClubApiAsync(s).Search("blue team/?"), "GET club/search/blue%20team%2F%3F", ""),
        (s => new ClubApiAsync(s).TryJoin("c"), "POST club/join/try", "0a 01 63"),
        (s => new ClubApiAsync(s).AcceptJoin(new() { ClubId = "c", UserId = "u" }), "POST club/join/accept", "0a 01 63 12 01 75"),
        (s => new ClubApiAsync(s).DeclineJoin(new() { ClubId = "c", UserId = "u" }), "POST club/join/declined", "0a 01 63 12 01 75"),
        (s => new ClubApiAsync(s).Leave(new() { ClubId = "c", NewLeaderId = "u" }), "POST club/leave", "0a 01 63 12 01 75"),
        (s => new ClubApiAsync(s).Invite(new() { ClubId = "c", UserId = "u" }), "PUT club/invite", "0a 01 63 12 01 75"),
        (s => new ClubApiAsync(s).GetRequests("c1"), "GET club/requests/c1", ""),
        (s => new ClubApiAsync(s).DeleteRequest("c1"), "DELETE club/requests/c1", ""),
        (s => new ClubApiAsync(s).RemoveMember(new() { ClubId = "c", UserId = "u" }), "POST club/remove", "0a 01 63 12 01 75"),
        (s => new ClubApiAsync(s).ChangeClubMemberRole(new() { ClubId = "c", UserId = "u", RoleId = ClubRole.Officer }),
            "POST club/changeRole", "0a 01 63 12 01 75 18 02"),
        (s => new ClubApiAsync(s).RecommendedClubs(), "GET club/recommended", ""),
        (s => new ChatApiAsync(s).CreateChatRoom(new() { Id = "r", Name = "n", CreatedAt = 5, Locale = "l", Members = [new() { Id = "u" }] }),
            "POST chat/room", "0a 01 72 12 01 6e 18 05 22 01 6c 28 00 32 03 0a 01 75"),
        (s => new ChatApiAsync(s).GetMessages("r7", null, 30), "GET chat/r7/messages?paginationToken=&pageSize=30", "0a 02 72 37"),
        (s => new ChatApiAsync(s).SaveMessage(new() { ChatRoomId = "r", Message = "m" }), "POST chat/message", "0a 01 72 12 01 6d"),
        (s => new ChatApiAsync(s).SaveMessageForTesting(new() { ChatRoomId = "r", Message = "m" }),
            "POST chat/message/no-integration", "0a 01 72 12 01 6d"),
        (s => new ChatApiAsync(s).UpdateChatRoomMember(new() { ChatRoomId = "r", MemberId = "u", UpdateReason = MemberUpdateReason.Remove }),
            "PUT chat/room/member-update", "0a 01 72 12 01 75 18 01"),
        (s => new ChatApiAsync(s).CloseChatRoom(new() { ChatRoomId = "r" }), "POST chat/room/close", "0a 01 72"),
    ];

    /// <summary>
    /// Sent as 0a 06 0a 01 69 12 01 74: field 1 wraps 6 bytes, which hold "i" as field 1 and "t" as
    /// field 2. The network is not part of the body but a number in the route, 2 for Google and 3
    /// for Apple.
    /// </summary>
    private static SocialProfileCredentials Credentials => new() { SocialNetworkId = "i", SocialNetworkToken = "t" };

    /// <summary>
    /// The id shows up only in the route. The body of DebugSetTutorialProgression holds none of its
    /// characters, just an empty nested message and a zero in field 3.
    /// </summary>
    private static ResourceRef<TutorialResource> Tutorial => ResourceRef<TutorialResource>.Of(Id);

    /// <summary>
    /// Expected as 0a 02 ff d8 for the two screenshot bytes in field 1, then 1a 06 for one
    /// structure of 6 bytes in field 3. Those 6 bytes are 0a 02 0a 00, the unset reference that is
    /// still written as an empty message, and 10 03, the quantity 3.
    /// </summary>
    private static ChallengeSubmissionRequest Design => new()
    {
        Screenshot = [0xff, 0xd8],
        UsedStructures = [new ResourceQuantity { Quantity = 3 }],
    };

    /// <summary>
    /// Times in routes and queries are counts of 100 nanoseconds since the start of 1601, taken as
    /// UTC. The ban that ends one second after that start is therefore 10000000, and the two bounds
    /// of ListViewableEvents, a day apart, differ by 864000000000.
    /// </summary>
    [Fact]
    public async Task Every_operation_sends_the_request_that_the_backend_expects()
    {
        await using var server = await RecordingServer.Start();
        // Declared after the server, so it is disposed first and the connection closes before the
        // server stops.
        using var service = server.Connect();

        // The rows run in table order and the first mismatch ends the test, so later rows are not
        // checked until it is resolved.
        foreach (var (call, line, body) in _operations)
        {
            await call(service);

            // Taking the request out after each call keeps rows and requests in step. If an
            // operation sent a second request, the following row would find it and fail on its
            // line. The message names the row when nothing was recorded.
            Assert.True(server.Requests.TryDequeue(out var request), line);
            // Covers the escaping. The name "Blue Fox/../b" stays one segment, as its slashes
            // become %2F, while the version "release/4 2" keeps its slash and only the space is
            // escaped. It also covers omitted values: UserAllstar(0) and RecentChallenges(-5) send
            // no startRank, yet GetPage and DebugUserLeaderboard do send 0. A null pagination
            // token is sent as an empty value.
            Assert.Equal(line, request.Line);
            // The line is already known to match and is repeated so that a failure names the
            // operation beside the hex. Some members are written even at zero: a new
            // InboxMessageDto gives 18 00 28 00, fields 3 and 5, whereas a new CreateEventRequest
            // gives no bytes. A GET can have a body too, as GetMessages sends "r7" in both the
            // route and the body.
            Assert.Equal((line, body), (line, request.Body));
            // Required on every request, including those without a body, since it concerns the
            // format of the reply.
            Assert.Equal("application/x-protobuf", request.Headers["Accept"]);
            // As all rows share one service, this also shows that no earlier call, such as
            // ReadInventory, makes a later one send this header.
            Assert.DoesNotContain("InventoryVersion", request.Headers.Keys);
        }
    }

    /// <summary>
    /// A lone ".." is refused as a name although "Blue Fox/../b" is accepted, because a whole
    /// segment of two dots would climb the path. Versions keep their slashes, so
    /// balancing/version/../../user would resolve to user. DateTime.MinValue lies in year 1, before
    /// the first instant that the 1601-based count can express.
    /// </summary>
    public static TheoryData<string, Func<IRestServiceAsync, Task>> Unsendable => new()
    {
        { "..", s => new UserApiAsync(s).ChangeName(_user, "..") },
        { "path out of the versions", s => new BalancingApiAsync(s).DebugGetBalancing("../../user") },
        { "no name", s => new UserApiAsync(s).ChangeName(_user, "") },
        { "club id that leaves the route", s => new ClubApiAsync(s).Delete("..") },
        { "no ids", s => new ShopApiAsync(s).GetShopsById([]) },
        { "date before 1601", s => new SchedulingApiAsync(s).ListViewableEvents(DateTime.MinValue, DateTime.UtcNow) },
    };

    [Theory]
    [MemberData(nameof(Unsendable))]
    public async Task An_invalid_route_value_fails_the_task_and_sends_nothing(string what, Func<IRestServiceAsync, Task> call)
    {
        await using var server = await RecordingServer.Start();
        using var service = server.Connect();

        // Called outside the assertion on purpose: an exception thrown directly by the call,
        // instead of through the returned task, would escape here and fail the test.
        var task = call(service);

        // The text only labels the case in the test results; this assertion gives the parameter a
        // use.
        Assert.NotNull(what);
        // Accepts ArgumentException, FormatException and other descendants of SystemException.
        // HttpRequestException is not one of them, so a mere connection failure does not pass as a
        // refusal.
        await Assert.ThrowsAnyAsync<SystemException>(() => task);
        // Checked once the task has ended, so a request sent before the failure would show up
        // here.
        Assert.Empty(server.Requests);
    }

    /// <summary>
    /// A negative quantity is widened to 64 bits and takes ten bytes as a varint. For -3 the entry
    /// is 4 bytes of empty reference, the tag 10 and fd ff ff ff ff ff ff ff ff 01, together 15
    /// bytes, hence the length 0f.
    /// </summary>
    private static ChangeQuantityRequest Change(int quantity) =>
        new() { ResourceChange = [new ResourceQuantity { Quantity = quantity }] };
}
