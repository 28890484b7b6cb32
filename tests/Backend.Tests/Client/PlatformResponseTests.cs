/*
 * Feeds protobuf bytes, written as hex text, through the client API classes and compares the
 * decoded objects with expected values. Most tests go through Receive, which sets up a server and
 * a client for one call and returns the decoded response. The reply does not depend on the
 * request, so the arguments of those API calls have no influence on the result. The refusal test
 * builds its own server because it inspects the recorded requests, and the tests of the asset
 * filter and of member equality need no server.
 */
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Cdn;
using Nimbral.ClientAPI.Chat;
using Nimbral.ClientAPI.Club;
using Nimbral.ClientAPI.Http;
using Nimbral.ClientAPI.Leaderboard;
using Nimbral.ClientAPI.Social;
using Nimbral.Common.Cdn;
using Nimbral.Common.Chat;
using Nimbral.Common.Club;
using Nimbral.Common.Social;

namespace Nimbral.Tests.Client;

/// <summary>Decodes hand-written responses for the platform APIs that the local backend does not serve.</summary>
public sealed class PlatformResponseTests
{
    [Fact]
    public async Task Assets_are_decoded_and_an_empty_body_has_no_list()
    {
        var response = await Receive("0a 11 0a 01 76 12 01 61 1a 01 68 22 01 75 2a 01 72 30 07", s => new CdnApiAsync(s).GetAssets("v"));

        Assert.Equivalent(
            new AssetData { ClientVersion = "v", AssetName = "a", Hash = "h", Url = "u", ReferenceClientVersion = "r", LastUpdate = 7 },
            Assert.Single(response.Assets!));
        // A response without any bytes still decodes to an object, but its list stays null, so
        // callers must check Assets before they loop over it.
        Assert.Null((await Receive("", s => new CdnApiAsync(s).GetAssets("v"))).Assets);
    }

    /// <summary>
    /// A request for 250 is cut to 100 without an exception, while 50 lies below the limit and is
    /// kept.
    /// </summary>
    [Theory]
    [InlineData(250, 100)]
    [InlineData(50, 50)]
    public void The_asset_filter_limits_its_page_size(int requested, int stored) =>
        Assert.Equal(stored, new AssetFilter { PageSize = requested }.PageSize);

    [Fact]
    public async Task Leaderboard_entries_keep_their_defaults_for_missing_members()
    {
        var response = await Receive(
            "0a 16 08 01 12 01 65 19 00 00 00 00 00 00 f8 3f 22 06 0a 01 6b 12 01 76 0a 02 08 02",
            s => new LeaderboardApiAsync(s).GetRank("weekly"));

        var entries = response.Leaderboard!;
        // The second entry brings only its rank. Its id becomes an empty string rather than null,
        // its score 0 and its Data an empty dictionary, so readers need no null checks for these
        // members.
        Assert.Equal([(1, "e", 1.5), (2, "", 0)], entries.Select(entry => (entry.Rank, entry.EntityId, entry.Score)));
        Assert.Equal("v", entries[0].Data["k"]);
        Assert.Empty(entries[1].Data);
    }

    [Fact]
    public async Task Social_responses_distinguish_a_missing_version_from_zero()
    {
        var list = await Receive("0a 08 0a 01 75 10 02 1a 01 69 0a 02 20 00", s => new SocialProfileApiAsync(s).GetProfiles());
        var link = await Receive("0a 02 10 03 12 02 20 05", s => new SocialProfileApiAsync(s).Authorize(SocialNetworkType.Apple, new()));
        var found = await Receive("0a 01 76 12 03 0a 01 75", s => new SocialProfileApiAsync(s).FindUser(SocialNetworkType.Apple, new()));

        var first = list.SocialProfiles![0];
        Assert.Equal(("u", SocialNetworkType.Google, "i"), (first.UserId, first.SocialNetworkType, first.SocialNetworkId));
        // The first profile has no version and gives null, while the second carries an explicit 0.
        // A non-nullable Version would merge the two cases.
        Assert.Equal([null, 0], list.SocialProfiles.Select(profile => profile.Version));
        Assert.Equal(SocialNetworkType.Apple, link.SocialProfileDto!.SocialNetworkType);
        Assert.Equal(5, link.InventoryUpdateDTO!.InventoryVersion);
        Assert.Equal(("v", "u"), (found.Validation, found.UserDto!.UserId));
    }

    [Fact]
    public async Task A_club_is_decoded_with_its_members_and_metadata()
    {
        // The member is spliced into the club below. Protobuf puts the byte length in front of a
        // nested message, so a change in the size of this text also requires new lengths in the
        // messages that enclose it.
        const string Member = "5a 10 0a 01 75 10 09 18 02 22 02 20 06 2a 01 6d 30 08";
        var response = await Receive(
            $"0a 37 0a 01 63 12 01 6e 1a 01 64 22 01 69 28 01 30 1e 38 04 40 05 4a 02 08 02 52 01 6c {Member} 62 08 08 01 10 02 18 03 20 04",
            s => new ClubApiAsync(s).GetMyClub());

        var club = response.ClubData!;
        Assert.Equal(("c", "n", "d", "i", "l"), (club.Id, club.Name, club.Description, club.Icon, club.Locale));
        Assert.Equal((ClubAccessLevel.Private, 30, 4, 5), (club.ClubAccessLevel, club.MemberCapacity, club.ClubLevel, club.AverageMemberLevel));
        // The timestamp counts from the Unix epoch, and the expected date is one day after it.
        // DateTime equality compares ticks and ignores the Kind, so this does not check whether
        // the value is marked as UTC.
        Assert.Equal(new DateTime(1970, 1, 2), club.CreatedAt);
        // Equivalent compares by member name, which lets an anonymous object stand for the
        // expected metadata. Further members of the actual object would not make it fail.
        Assert.Equivalent(new { Experience = 1L, Level = 2, LevelProgression = 3, Score = 4 }, club.MetaData);
        var member = Assert.Single(club.Members!);
        Assert.Equal(("u", "m", ClubRole.Officer, 6), (member.Id, member.Name, member.Role, member.MetaData!.Level));
        Assert.Equal((9, 8), (member.JoinDateInMilliseconds, member.AccountCreationDateInMilliseconds));
    }

    [Fact]
    public async Task Club_requests_and_the_bare_list_of_recommendations_are_decoded()
    {
        var join = await Receive("0a 15 0a 01 75 10 01 18 02 20 09 2a 01 63 32 02 20 06 3a 01 6e 40 08", s => new ClubApiAsync(s).TryJoin("c"));
        var clubs = await Receive("0a 0c 0a 01 6e 12 01 63 18 1e 20 04 28 01", s => new ClubApiAsync(s).RecommendedClubs());

        var request = join.ClubRequest!;
        Assert.Equal(("u", "c", "n", 6), (request.UserId, request.ClubId, request.UserName, request.Metadata!.Level));
        Assert.Equal((ClubRequestType.Invite, ClubRequestState.Declined), (request.Type, request.State));
        Assert.Equal((9, 8), (request.DateInMilliseconds, request.UserCreationDateInMilliseconds));
        Assert.Equivalent(new { ClubName = "n", ClubId = "c", ClubCapacity = 30, ClubMembersCount = 4, ClubJoinable = true }, Assert.Single(clubs));
        // Unlike the asset response, which has a null list for an empty body, this call returns
        // the list itself and gives an empty one.
        Assert.Empty(await Receive("", s => new ClubApiAsync(s).RecommendedClubs()));
    }

    [Fact]
    public async Task A_club_refusal_faults_the_task_with_the_backend_error()
    {
        await using var server = await RecordingServer.Start();
        using var service = server.Connect();
        server.Handler = RecordingServer.Reply(500, "");

        // The empty body holds no error details, so the status in the Error comes from the HTTP
        // response. The single recorded request shows that the client does not retry a refused
        // call.
        var error = await Assert.ThrowsAsync<Error>(() => new ClubApiAsync(service).Leave(new LeaveClubRequest()));

        Assert.Equal(500, error.StatusCode);
        Assert.Single(server.Requests);
    }

    [Fact]
    public void Club_members_compare_by_value_and_their_metadata_by_reference()
    {
        // A new member takes the current time as its join date. Clock readings before and after
        // the construction bracket that value, as an exact time cannot be predicted.
        var before = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
        Assert.InRange(new ClubMemberData().JoinDateInMilliseconds, before, DateTimeOffset.UtcNow.ToUnixTimeMilliseconds());

        Assert.Equal(Member(), Member());
        // The expected value follows a chain of "hash * 397 ^ member": join date 1 times 397, xor
        // role 2, gives 399. Three more multiplications follow, and the last is combined with
        // creation date 3; unset members add nothing. The product exceeds the int range, and
        // without unchecked this constant expression would not compile.
        Assert.Equal(unchecked((397 ^ 2) * 397 * 397 * 397) ^ 3, Member().GetHashCode());
        Assert.NotEqual(Member(), Member(joined: 2));
        var (first, second) = (Member(), Member());
        // With null metadata the two members were equal. Two separate metadata objects with the
        // same content make them differ, because only the reference is compared.
        first.MetaData = new();
        second.MetaData = new();
        Assert.NotEqual(first, second);

        // The join date is set explicitly, since the default from the clock could make two
        // otherwise equal members differ.
        static ClubMemberData Member(long joined = 1) =>
            new() { JoinDateInMilliseconds = joined, Role = ClubRole.Officer, AccountCreationDateInMilliseconds = 3 };
    }

    [Fact]
    public async Task Chat_rooms_and_messages_are_decoded()
    {
        var closed = await Receive(
            "0a 1a 0a 01 72 12 01 6e 18 05 22 01 6c 28 01 32 0b 0a 01 75 12 06 0a 01 6b 12 01 76", s => new ChatApiAsync(s).CloseChatRoom(new()));
        var page = await Receive("0a 11 0a 01 72 10 05 1a 01 69 22 01 75 2a 01 6e 32 01 6d", s => new ChatApiAsync(s).GetMessages("r", null, 1));

        var room = closed.ChatRoom!;
        Assert.Equal(("r", "n", 5, "l", ChatRoomStatus.Closed), (room.Id, room.Name, room.CreatedAt, room.Locale, room.Status));
        var member = Assert.Single(room.Members!);
        Assert.Equal(("u", "v"), (member.Id, member.MetaData!["k"]));
        Assert.Equivalent(
            new ChatMessageData { ChatRoomId = "r", CreatedAt = 5, Id = "i", UserId = "u", Name = "n", Message = "m" }, Assert.Single(page.Messages!));
    }

    private static async Task<T> Receive<T>(string bytes, Func<IRestServiceAsync, Task<T>> call)
    {
        await using var server = await RecordingServer.Start();
        using var service = server.Connect();
        server.Handler = RecordingServer.Reply(200, bytes);
        // The await keeps the client and the server alive until the response is decoded. Returning
        // the task directly would dispose both while the call is still running.
        return await call(service);
    }
}
