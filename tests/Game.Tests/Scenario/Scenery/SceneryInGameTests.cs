/*
 * Runs scenery fences inside a whole test board, where pieces are entities marked with
 * FenceLodChild. One test drives the structure adapter through instantiate, move, hide and
 * destroy, and finds the pieces of each structure by their world X. The other compares the fence
 * around the Meadow area before and after a reload. Both read the default entity world, which the
 * board has to fill first.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Entities;
using Korvex.Testing.Game;
using Korvex.Utilities.Scenario.Fence;
using Korvex.Vantor.Core.Structures.Adapters;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.System.AssetLoading;

namespace Korvex.Vantor.Tests.Scenario.Scenery;

public sealed class SceneryInGameTests
{
    private static EntityWorld World => EntityWorld.Default;

    [Fact]
    public void A_fence_in_a_template_moves_hides_and_goes_with_its_own_structure()
    {
        using var board = new TestBoard();
        var config = board.Host.Load<StructureConfig>("Structure_Cottage")!;
        var template = Assets.GetFromCache<SceneObject>(config.StructureTemplateAssetReference.RuntimeKey)!;
        // The generator goes onto the cached template before anything is instantiated, so both
        // structures get a fence from it.
        template.AddComponent<FenceGenerator>().With(("_fenceAsset", board.Host.Load<FenceAsset>("FenceType_Picket")));
        using var adapter = new EcsStructureAdapter(BoardBrushing.Config<StructuresGlobalConfig>());
        var west = board.Put("Kiosk", 0, 0);
        var east = board.Put("Kiosk", 0, 40);
        // The structures stand 200 units apart, far more than the 20 unit reach of PiecesNear, so
        // their pieces are never mixed up.
        adapter.InstantiateStructure(west, config, new Vector3(-100, 0, 0), Quaternion.Identity);
        adapter.InstantiateStructure(east, config, new Vector3(100, 0, 0), Quaternion.Identity);
        board.Host.Run();
        var count = PiecesNear(-100).Count;
        // Without this check the later comparisons would also pass with no fence at all.
        Assert.True(count > 0);
        Assert.Equal(count, PiecesNear(100).Count);

        adapter.MoveStructure(west, new Vector3(-200, 0, 0), Quaternion.Identity);
        adapter.SetStructureInvisible(west);
        // Hidden pieces still exist at the new place, but on layer 0.
        Assert.Equal(count, PiecesNear(-200).Count(static piece => World.Get<RenderMesh>(piece).Layer == 0));

        adapter.DestroyStructure(west);
        Assert.Empty(PiecesNear(-200));
        // The east fence must keep its pieces and its visible layer after all that happened to the
        // west one.
        Assert.Equal(count, PiecesNear(100).Count(static piece => World.Get<RenderMesh>(piece).Layer != 0));
    }

    [Fact]
    public void The_rim_fence_opens_for_the_street_and_is_the_same_after_a_reload()
    {
        using var board = new TestBoard("Meadow");
        var pieces = Pieces();
        Assert.InRange(pieces.Count, 400, 1000);
        // Node heights are flattened to 0, so the distance of 5 is measured from ground level.
        foreach (var end in board.Nodes.Select(static node => node.WorldPosition))
            Assert.DoesNotContain(pieces, piece => Vector3.Distance(World.Get<LocalToWorld>(piece).Position, end with { Y = 0 }) < 5);

        board.ReloadArea();

        Assert.Equal(pieces.Count, Pieces().Count);
        // The reloaded pieces must not refer to meshes that were destroyed along with the old
        // area.
        Assert.All(Pieces(), static piece => Assert.False(World.Get<RenderMesh>(piece).Mesh.IsDestroyed));
        Assert.Empty(board.Errors);
    }

    private static List<Entity> Pieces()
    {
        var pieces = new List<Entity>();
        World.Query(typeof(FenceLodChild)).CopyTo(pieces);
        return pieces;
    }

    private static List<Entity> PiecesNear(float x) => Pieces().FindAll(piece => MathF.Abs(World.Get<LocalToWorld>(piece).Position.X - x) < 20);
}
