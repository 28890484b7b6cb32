using Korvex.Vantor.Global.Inventory.Services;
using Nimbral.ClientAPI;
using Nimbral.ClientAPI.Balancing;
using Nimbral.ClientAPI.Http;
using Nimbral.ClientAPI.InboxMessage;
using Nimbral.ClientAPI.Inventory;
using Nimbral.ClientAPI.RecurrentReward;
using Nimbral.ClientAPI.Scheduling;
using Nimbral.ClientAPI.Serializer;
using Nimbral.ClientAPI.Shop;
using Nimbral.ClientAPI.Tutorial;
using Nimbral.ClientAPI.User;
using Nimbral.Common.Authentication;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Scheduling.Model;
using Nimbral.Common.User;
using Vantor.ClientAPI.Challenge;
using Vantor.ClientAPI.Leaderboard;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Challenge;
using Vantor.Common.User;

namespace Korvex.Testing.Game;

/// <summary>A player that calls the backend through the game's client classes.</summary>
public sealed class TestPlayer(string address) : IDisposable
{
    private string _secret = Guid.NewGuid().ToString();
    private RestServiceAsync _service = Connect(address);

    /// <summary>Assigned by <see cref="Create"/>. The backend also creates the account of an unknown id that logs in.</summary>
    public string Id { get; set; } = "";

    public RestOptions Options => _service.RestOptions;

    public UserApiAsync Users => new(_service);

    public BalancingApiAsync Balancing => new(_service);

    public InventoryApiAsync Inventory => new(_service);

    public ShopApiAsync Shop => new(_service);

    public SchedulingApiAsync Schedule => new(_service);

    public ChallengeApiAsync Challenges => new(_service);

    public InboxMessageApiAsync Inbox => new(_service);

    public RecurrentRewardApiAsync Rewards => new(_service);

    public TutorialApiAsync Tutorial => new(_service);

    public VantorVantorLeaderboardApiAsync Leaderboards => new(_service);

    public async Task<UserDto> Create(string name)
    {
        var user = await Users.CreateUser(new CreateUserRequest { Name = name, Validation = _secret });
        Id = user.UserId!;
        return user;
    }

    public Task<SessionInfoDto> LogIn(string? secret = null, string? version = null) =>
        Users.Authenticate(new LoginRequest { UserId = Id, Validation = secret ?? _secret, BalancingVersion = version });

    /// <summary>The same player at another address.</summary>
    public TestPlayer At(string address) => new(address) { Id = Id, _secret = _secret };

    /// <summary>Recreates the client, as after a restart of the game.</summary>
    public async Task Restart(string newAddress)
    {
        _service.Dispose();
        _service = Connect(newAddress);
        await LogIn();
    }

    /// <summary>The item's count on the server.</summary>
    public async Task<int> Count(ResourceRef<ItemResource> item) =>
        (await Inventory.ReadInventory()).Entities!.Find(entry => entry.ResourceRef == item)?.Quantity ?? 0;

    public async Task<T> Get<T>(Guid id) where T : AbstractResource =>
        (await Balancing.GetBalancing()).Resources!.OfType<T>().Single(resource => resource.Id.Guid == id);

    /// <summary>The runs that are visible now, by phase.</summary>
    public async Task<List<ScheduleEventDto>> Runs(TestClock clock, Func<ScheduleEventDto, long, bool> isWanted)
    {
        var now = clock.Now.UtcDateTime;
        var events = (await Schedule.ListViewableEvents(now.AddDays(-5), now.AddDays(5))).Events!;
        return events.FindAll(run => isWanted(run, clock.Now.ToUnixTimeMilliseconds()));
    }

    /// <summary>The run of a track that accepts designs now.</summary>
    public async Task<ScheduleEventDto> OpenRun(TestClock clock, string track = "Sprint") =>
        (await Runs(clock, (run, now) => run.StartDate <= now && now < run.Phases!.Phases![1]))
            .First(run => run.Name.TrimEnd([.. "0123456789"]) == $"{track.Replace(' ', '-')}-");

    public static ResourceRef<ChallengeResource> ChallengeOf(ScheduleEventDto run) =>
        ResourceRef<ChallengeResource>.Of(((BalancingScheduleResourceDto)run.Resources!.Resources![0]).ResourceRef.Guid);

    public Task<ChallengeSubmissionResponse> Submit(ScheduleEventDto run, params IEnumerable<ResourceQuantity> structures) =>
        Submit(run, TestPicture.Jpeg(), structures);

    public Task<ChallengeSubmissionResponse> Submit(ScheduleEventDto run, byte[] picture, params IEnumerable<ResourceQuantity> structures) =>
        Challenges.SubmitEntry(
            ScheduleEventId.Of(run), ChallengeOf(run), new ChallengeSubmissionRequest { Screenshot = picture, UsedStructures = [.. structures] });

    /// <summary>Buys one pack for each entry, at its price.</summary>
    public Task Buy(params IEnumerable<StructureResource> packs) => Inventory.ChangeQuantity(Goods.Change([.. packs.SelectMany(
        pack => new[]
        {
            ResourceRef<ItemResource>.Of(pack.Id.Guid).Times(InventoryService.PackSize),
            pack.Cost!.ResourceRef.Times(-pack.Cost.Quantity),
        })]));

    /// <summary>Finishes one round of voting, which pays its reward.</summary>
    public async Task Vote()
    {
        var pick = await Challenges.PickEventToVote(null);
        var options = (await Challenges.VoteOptions(pick.EventId!.Value, pick.ChallengeId)).Entries!;
        await Challenges.Vote(pick.EventId, pick.ChallengeId, new ChallengeVoteRequest { VotesFor = [options[0].UserId] });
    }

    public void Dispose() => _service.Dispose();

    private static RestServiceAsync Connect(string address) =>
        new(new RestOptions { BaseUri = address }, new ProtobufRestSerializer(typeof(PublicVantorUserMetadata).Assembly), null);
}
