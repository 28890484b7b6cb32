/*
 * Checks how balancing resources are indexed on creation and looked up afterwards. The tests pass
 * a hand-made list to BalancingData.Create, then query the result by id, reference and class. The
 * log counts as part of the result, since rejected resources show up only as warnings there. xUnit
 * builds a new instance for each test, so _log starts empty.
 */
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Testing;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Balancing.Model.Singleton;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;

namespace Nimbral.Tests.Client;

public sealed class BalancingDataTests
{
    private const string First = "93790d41-fd4d-4a61-a0c6-68743b28ba96";

    private readonly RecordingLogger _log = new();

    [Fact]
    public void The_first_resource_of_an_id_or_singleton_class_wins()
    {
        // Three of the six resources are kept: the first structure, the challenge and the first
        // singleton. The others fall out by a repeated id, an empty id and a repeated singleton
        // class, the last although its id is new. Swapping entries changes the winner.
        var data = BalancingData.Create(_log, [
            new StructureResource { Id = ResourceId.Of(First), Name = "ours" },
            new StructureResource { Id = ResourceId.Of(First), Name = "theirs" },
            new StructureResource(),
            new ChallengeResource { Id = ResourceId.Generate() },
            new ClientMetricsSingleton { Id = ResourceId.Generate(), IsEnabled = true },
            new ClientMetricsSingleton { Id = ResourceId.Of("00000000-0000-0000-0000-000000000001") },
        ]);

        Assert.Equal(
            [
                "Info Loading balancing data",
                $"Warn Duplicate id: {First}, ignoring",
                "Warn Resource of type StructureResource has an empty id, skipping",
                "Warn Duplicate singleton of type: Nimbral.Common.Balancing.Model.Singleton.ClientMetricsSingleton, "
                    + "id: 00000000-0000-0000-0000-000000000001 - ignoring",
                "Info Resource system initialized, total: 3",
            ],
            _log.Lines);
        Assert.Equal("ours", data.Resolve(ResourceRef<StructureResource>.Of(First)).Name);
        Assert.True(data.Get<ClientMetricsSingleton>().IsEnabled);
        Assert.Single(data.GetAll<ClientMetricsSingleton>());
    }

    [Fact]
    public void A_resource_is_found_under_its_class_and_all_bases()
    {
        var data = BalancingData.Create(_log, [
            new StructureResource { Id = ResourceId.Of(First) },
            new RoadResource { Id = ResourceId.Generate() },
        ]);

        // Both resources count under AbstractResource, but a query by the interface finds nothing,
        // so lookups need a class as type argument.
        Assert.Equal(
            (1, 1, 1, 2, 0),
            (data.GetAll<StructureResource>().Count, data.GetAll<ItemResource>().Count, data.GetAll<ConfigResource>().Count,
                data.GetAll<AbstractResource>().Count, data.GetAll<IAbstractResource>().Count));
        Assert.Equal([ResourceRef<ItemResource>.Of(First)], data.GetAllRefs<ItemResource>());
        Assert.Same(data.GetAllRefs<ItemResource>(), data.GetAllRefs<ItemResource>());
    }

    [Fact]
    public void A_missing_resource_throws_only_where_it_is_required()
    {
        var data = BalancingData.Create(_log, [new RoadResource { Id = ResourceId.Of(First) }]);
        var missing = ResourceRef<RoadResource>.Of("00000000-0000-0000-0000-000000000001");

        // The id exists but belongs to a road. ResolveNull treats the wrong class like a missing
        // id, whereas Resolve fails on the cast instead of raising a BalancingException.
        Assert.Null(data.ResolveNull(ResourceRef<StructureResource>.Of(First)));
        Assert.Throws<InvalidCastException>(() => data.Resolve(ResourceRef<StructureResource>.Of(First)));
        Assert.Null(data.ResolveNull(missing));
        Assert.Equal($"Cannot resolve resourceId: {missing}", Message(() => data.Resolve(missing)));
        Assert.Equal("Cannot resolve empty reference", Message(() => data.Get(default(ResourceId))));
        Assert.Equal("Unable to find singleton resource of type: ChallengeSingleton", Message(() => data.Get<ChallengeSingleton>()));
    }

    /// <summary>
    /// Assert.Throws accepts exactly BalancingException and no derived type, so the callers check
    /// the type along with the text.
    /// </summary>
    private static string Message(Action action) => Assert.Throws<BalancingException>(action).Message;
}
