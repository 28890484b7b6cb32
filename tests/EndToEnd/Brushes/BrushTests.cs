/*
 * Tests the brushes that paint nature props and fences on a board, by pointer strokes as a player
 * makes them and by direct calls to the services where the moment of a call matters. Stored props,
 * their views and the area flags are checked apart, because props are stored at once while configs
 * and models may load later. Several tests raise LoadDelay to act inside that gap. Tuned configs
 * and a fixed random seed make the strokes repeatable, and DrawFence holds the shared checks for
 * an unbroken fence.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.Brushing.NatureBrush.Adapters;
using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.Brushing.NatureBrush.Services;
using Korvex.Vantor.Core.Brushing.Shared.Config;
using Korvex.Vantor.Core.Brushing.StructureBrush.Config;
using Korvex.Vantor.Core.Brushing.StructureBrush.Services;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Utilities;
using Korvex.Vantor.Global.Filtering.Data;
using Korvex.Vantor.Global.ViewReference;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.RandomProvider;
using Vantor.Common.Balancing.Model.Brush;

namespace Korvex.Vantor.EndToEnd.Brushes;

public sealed class BrushTests : IDisposable
{
    private readonly TestBoard _board = new();

    /// <summary>
    /// The board is a field and exists before this body runs, so the seed covers the strokes of the
    /// test and not the setup of the board.
    /// </summary>
    public BrushTests() => GlobalRandom.SetSeed(1);

    private static IReadOnlyCollection<NaturePropData> Props => BoardBrushing.Props;

    private static NatureBrushDataReader Nature => TestBoard.Reader<NatureBrushDataReader>();

    private static IStructuresDataReader Structures => TestBoard.Reader<IStructuresDataReader>();

    /// <summary>
    /// Counts views within 500 m of the origin, while Props counts stored data. The two differ
    /// while models load or when a config is missing.
    /// </summary>
    private static int VisibleProps => Nature.TryFindNaturePropsAround(Vector3.Zero, 500).Count;

    private INatureBrushService Service => _board.Service<INatureBrushService>();

    public void Dispose() => _board.Dispose();

    [Fact]
    public void Every_nature_brush_paints_its_own_props_under_a_disc_of_its_radius()
    {
        var position = new Vector2(-100, 0);
        foreach (var resource in Balancing.GetAll<BrushResource>())
        {
            // The list also holds brushes for structures, which are passed over.
            if (_board.Host.Load<BrushConfigBase>(resource.ConfigFile!.AssetId!) is not NatureBrushConfig brush) continue;
            // Clears the props of the previous brush, so that the counts and distances below
            // concern this one alone. The step of 25 m also gives it fresh ground.
            Service.DestroyAllNatureProps();
            position.X += 25;
            // Cuts off the prefix: Brush_Trees is selected as Trees.
            _board.SelectNatureBrush(resource.Name!["Brush_".Length..]);
            _board.Press(position);
            _board.Scrub(position, 60);
            var disc = BoardBrushing.VisibleDisc()!;
            Assert.Equal(brush.Radius, disc.Children[0].Transform.Scale.X);
            Assert.True(Vector3.Distance(new Vector3(position.X, 1, position.Y), disc.Transform.Position) < 0.05f);
            _board.Release();
            _board.Host.Run(3);

            Assert.Null(BoardBrushing.VisibleDisc());
            Assert.True(Props.Count >= 2, $"{resource.Name} painted {Props.Count} props");
            Assert.Equal(Props.Count, VisibleProps);
            Assert.All(Props, prop =>
            {
                Assert.Contains(brush.PropChances, chance => chance.AssetAddress.AssetGuid == prop.UniqueConfigId);
                // Allows 0.6 m beyond the radius.
                Assert.InRange(Vector2.Distance(position, prop.Position.ToXz()), 0, brush.Radius + 0.6f);
            });
        }

        Assert.Empty(_board.Errors);
    }

    [Fact]
    public void The_first_click_with_a_newly_chosen_brush_paints()
    {
        _board.SelectNatureBrush("Blossom");
        _board.Host.Run(30);

        // A single press without any movement has to be enough, once the brush has had 30 frames
        // to load.
        _board.Press(Vector2.Zero);
        _board.Release();

        Assert.NotEmpty(Props);
    }

    [Fact]
    public void Props_avoid_roads_buildings_and_ground_outside_the_area()
    {
        _board.BuildRoad(new(190, 0), new(232, 0));
        _board.Put("Kiosk", 232, 10);

        // The three spots tempt the brush to go wrong: on the road, between road and kiosk, and 1
        // m inside the border at x = 240.
        foreach (var position in (Vector2[])[new(215, 0), new(230, 6), new(239, 18)]) _board.Paint("Trees", position, 200);

        // The lower bound keeps the check below from passing on an empty collection.
        Assert.InRange(Props.Count, 5, 100);
        Assert.All(Props, static prop =>
        {
            Assert.True(prop.Position.X < 240);
            // Props stay 3.5 m from the middle of the road, which ends at x = 232, and out of a
            // square of 8 m around the kiosk.
            Assert.False(prop.Position.X < 232 && MathF.Abs(prop.Position.Z) < 3.5f);
            Assert.False(MathF.Abs(prop.Position.X - 232) < 4 && MathF.Abs(prop.Position.Z - 10) < 4);
        });
    }

    [Fact]
    public void Props_of_one_tick_keep_their_distance_and_the_next_tick_waits_for_the_interval()
    {
        var tuning = BoardBrushing.Config<NatureBrushGlobalConfig>();
        // Asks for far more props than fit, so that the distance between them is what limits their
        // number.
        BoardBrushing.Tune(tuning, "_propCountPerStroke", 200);
        BoardBrushing.Tune(tuning, "_strokeInterval", 0.1f);
        _board.SelectNatureBrush("Orchard");
        Service.BeginPaint(Vector3.Zero);
        Service.Paint(Vector3.Zero);
        // Painting right after BeginPaint places nothing yet; the ten frames that follow last 0.2
        // s, longer than the interval.
        Assert.Empty(Props);
        _board.Host.Run(10);

        Service.Paint(Vector3.Zero);
        var first = Props.ToArray();
        Assert.True(first.Length >= 4);
        Assert.All(first, a => Assert.DoesNotContain(first, b => a != b && Vector3.Distance(a.Position, b.Position) < 4.5f));

        // Four frames of 20 ms make 0.08 s, less than the interval of 0.1 s; two more make 0.12 s.
        // The stroke is 50 m away, so the refusal cannot come from props standing too close.
        _board.Host.Run(4);
        Service.Paint(new Vector3(50, 0, 0));
        Assert.Equal(first.Length, Props.Count);
        _board.Host.Run(2);
        Service.Paint(new Vector3(50, 0, 0));
        Assert.True(Props.Count > first.Length);
    }

    [Fact]
    public void A_brush_chosen_while_another_loads_is_the_one_that_paints()
    {
        _board.Host.Host.Scenes.LoadDelay = 5;
        // Trees is still loading when Orchard is chosen. Its late arrival must not replace the
        // newer choice.
        _board.SelectNatureBrush("Trees");
        Service.BeginPaint(Vector3.Zero);
        Service.EndPaint();

        _board.Paint("Orchard", Vector2.Zero);
        _board.Host.Run(20);

        // Orchard has just these two props, so anything else would come from Trees.
        string[] apples = [BoardBrushing.AssetId("Prop_Apple1_Config"), BoardBrushing.AssetId("Prop_Apple2_Config")];
        Assert.NotEmpty(Props);
        Assert.All(Props, prop => Assert.Contains(prop.UniqueConfigId, apples));
        Assert.Equal(Props.Count, VisibleProps);
    }

    [Fact]
    public void Props_destroyed_before_their_models_arrive_leave_nothing_behind()
    {
        _board.SelectNatureBrush("Trees");
        Service.BeginPaint(Vector3.Zero);
        _board.Host.Run(10);
        // Set only now, after the brush itself has loaded, so that just the models of the painted
        // props are late.
        _board.Host.Host.Scenes.LoadDelay = 5;
        Service.Paint(Vector3.Zero);
        var prop = Props.First();
        // The prop is stored but has no view yet, and this is the moment in which it gets
        // destroyed.
        Assert.Equal(0, VisibleProps);

        Service.DestroyAllNatureProps();
        // Destroying a prop that is already gone must do no harm, even with its model still on the
        // way.
        Service.DestroyNatureProp(prop.Id);
        _board.Host.Run(20);

        Assert.Equal(0, VisibleProps);
        Assert.False(_board.HasFlag(prop.Position.ToXz(), AreaFlags.NatureProp));
        Assert.Empty(_board.Errors);
    }

    [Fact]
    public void A_stored_prop_destroyed_during_the_import_gets_neither_flags_nor_a_view()
    {
        var writer = new NatureBrushDataWriter(Nature.PersistentModel, Nature.TransientModel);
        var apple = BoardBrushing.AssetId("Prop_Apple1_Config");
        // Written straight into the data models, past the service, so that both props look like
        // ones from an earlier session.
        var destroyed = writer.PersistNatureProp(apple, new Vector3(-20, 0, 0), Vector3.Zero, 1, PlacementSource.UserSpace);
        var kept = writer.PersistNatureProp(apple, new Vector3(20, 0, 0), Vector3.Zero, 1, PlacementSource.UserSpace);
        _board.Host.Host.Scenes.LoadDelay = 5;
        // The new service imports the stored props. With the delay their flags are still missing,
        // which leaves time to destroy one of them halfway.
        using var importing = new NatureBrushService(_board.Service<IAreaService>(), writer);
        Assert.False(_board.HasFlag(kept.Position.ToXz(), AreaFlags.NatureProp));

        importing.DestroyNatureProp(destroyed.Id);
        _board.Host.RunUntil(static () => VisibleProps > 0);

        Assert.Equal([kept.Id], Nature.TryFindNaturePropsAround(Vector3.Zero, 500));
        Assert.True(_board.HasFlag(kept.Position.ToXz(), AreaFlags.NatureProp));
        Assert.False(_board.HasFlag(destroyed.Position.ToXz(), AreaFlags.NatureProp));
        Assert.Empty(_board.Errors);
    }

    [Fact]
    public void After_removals_and_a_reload_the_flags_and_props_are_the_same_and_a_prop_without_config_is_kept()
    {
        _board.Paint("Firs", Vector2.Zero, 200);
        _board.Paint("Flowers", new Vector2(5, 0), 300);
        // Marks the props whose index is divisible by 3. ToArray takes a copy, so marking cannot
        // disturb the enumeration.
        foreach (var prop in Props.Where(static prop => prop.Id.Index % 3 == 0).ToArray()) Service.MarkNaturePropInvalid(prop.Id);
        var marked = Nature.GetInvalidNatureProps().ToArray();
        Service.DestroyInvalidNatureProps();
        Assert.DoesNotContain(marked, Nature.HasNatureProp);
        Assert.Empty(Nature.GetInvalidNatureProps());
        // Stores a prop whose config does not exist. The import has to log this and still keep the
        // data.
        new NatureBrushDataWriter(Nature.PersistentModel, Nature.TransientModel)
            .PersistNatureProp("retired", new Vector3(-15, 0, -15), Vector3.Zero, 1, PlacementSource.UserSpace);
        // Taken after the removals, so flags left behind by destroyed props would differ from
        // those that the reload sets.
        var flagged = FlaggedCells();
        var props = Describe();

        _board.Reload();

        Assert.Equal(props, Describe());
        Assert.Equal(flagged, FlaggedCells());
        // The retired prop is stored but has no view, hence one less.
        Assert.Equal(Props.Count - 1, VisibleProps);
        Assert.Contains(_board.Errors, static line => line.Contains("Could not load config for nature prop with UniqueId 'retired'"));

        static object[] Describe() => [.. Props.Select(static p => (p.Id, p.UniqueConfigId, p.Position, p.Rotation, p.Scale))];

        // Samples a grid of 40 by 40 points, 1 m apart, from -20 to 19 on both axes: i = 41 gives
        // (-19, -19).
        Vector2[] FlaggedCells() =>
            [.. Enumerable.Range(0, 1600).Select(static i => new Vector2(i % 40 - 20, i / 40 - 20)).Where(c => _board.HasFlag(c, AreaFlags.NatureProp))];
    }

    [Fact]
    public void The_disc_turns_red_outside_the_area_and_never_outlasts_its_stroke()
    {
        _board.Host.Load<BrushConfigBase>("Brush_Trees");
        _board.SelectNatureBrush("Trees");
        // The stroke ends in the frame in which it began, so a disc that appears late would have
        // nothing left to remove it.
        Service.BeginPaint(Vector3.Zero);
        Service.EndPaint();
        _board.Host.Run(10);
        Assert.Null(BoardBrushing.VisibleDisc());

        _board.Press(new Vector2(230, 0));
        _board.Host.Run(3);
        var material = BoardBrushing.VisibleDisc()!.GetComponentInChildren<Renderer>()!.Material!;
        // Keeps the colour from inside the area, as the same material is tinted anew while the
        // disc moves.
        var valid = material.Color;
        Assert.False(_board.Ui.IsVisible("PlacementWarning/Reason"));
        _board.MoveTo(new Vector2(260, 0));
        Assert.StartsWith("Not your land", _board.Ui.TextOf("PlacementWarning/Reason"));
        Assert.Equal(BoardBrushing.Config<NatureBrushGlobalConfig>().InvalidPlacementColor, material.Color);
        // The centre is 2 m past the border at 240 and the disc still reaches into the area, so it
        // counts as valid, unlike at 260.
        Service.Paint(new Vector3(242, 0, 0));
        Assert.Equal(valid, material.Color);

        // The pointer is still down here: putting the tool away has to end the stroke and drop the
        // brush as well.
        _board.SelectTool(BuildToolType.None);
        Assert.Null(BoardBrushing.VisibleDisc());
        Assert.False(Nature.IsBrushSelected);
    }

    [Theory]
    [InlineData(0.4f)]
    [InlineData(1.8f)]
    [InlineData(7f)]
    public void The_fence_follows_a_stroke_round_corners_without_gaps(float metresPerFrame)
    {
        // Selects a nature brush and puts it away first, so that the fence is drawn after a change
        // between the two kinds of brush.
        _board.SelectNatureBrush("Trees");
        _board.SelectTool(BuildToolType.None);

        DrawFence(TestBoard.Trace(metresPerFrame, Vector2.Zero, new(24, 18), new(40, 18), new(40, -10), new(15, -14)));

        Assert.DoesNotContain(BoardBrushing.Kind("PicketFence"), TestBoard.Reader<FilteringDataReader>().GetFilteredStructures());
    }

    [Fact]
    public void A_short_stroke_of_the_fence_places_one_piece_along_it()
    {
        _board.SelectStructureBrush("Fence");
        _board.Press(Vector2.Zero);
        _board.MoveTo(new Vector2(1, 0));
        _board.Release();

        var piece = Assert.Single(Structures.GetAllStructuresData());
        var posts = StructurePlacementUtils.GetNormalizedStructureDirections(piece);
        // The stroke runs along x, so both ends of the piece must have the same z.
        Assert.Equal(0, posts.Left.Z - posts.Right.Z, 0.01f);
    }

    [Fact]
    public void A_fence_drawn_beside_a_diagonal_road_has_no_gaps()
    {
        _board.BuildRoad(new(-40, -30), new(40, 30));

        // Runs parallel to the road for 60 m, 5.5 m from its middle line.
        DrawFence(TestBoard.Trace(0.5f, new(-27.3f, -13.6f), new(20.7f, 22.4f)));
    }

    [Fact]
    public void The_disc_of_the_fence_turns_red_outside_the_area_and_can_be_switched_off()
    {
        var config = BoardBrushing.Config<StructureBrushGlobalConfig>();
        var brush = _board.Service<IStructureBrushService>();
        _board.SelectStructureBrush("Fence");
        brush.StartPaint(new Vector3(230, 0, 0));
        // The brush may still be loading when the stroke starts, so the disc is awaited before its
        // material is read.
        _board.Host.RunUntil(static () => BoardBrushing.VisibleDisc() is not null);
        var material = BoardBrushing.VisibleDisc()!.GetComponentInChildren<Renderer>()!.Material!;
        Assert.NotEqual(config.InvalidPlacementColor, material.Color);

        brush.Paint(new Vector3(245, 0, 0), null);
        Assert.Equal(config.InvalidPlacementColor, material.Color);
        // The stroke began inside the area but has placed nothing, and the position outside adds
        // nothing either.
        Assert.Empty(Structures.GetAllStructuresData());
        brush.EndPaint();

        // Switches off the disc alone; the stroke below still has to place its piece.
        BoardBrushing.Tune(config, "_enablePreviewOverlay", false);
        brush.StartPaint(Vector3.Zero);
        brush.Paint(Vector3.Zero, null);
        Assert.Null(BoardBrushing.VisibleDisc());
        Assert.Single(Structures.GetAllStructuresData());
    }

    [Fact]
    public void A_brush_of_the_wrong_kind_paints_nothing_not_even_with_the_previous_brush()
    {
        _board.SelectStructureBrush("Fence");
        // Trees is no structure brush, so loading it fails. The fence chosen before must not stay
        // active in its place.
        _board.SelectStructureBrush("Trees");

        _board.Drag(Vector2.Zero, new(30, 0));

        Assert.Empty(Structures.GetAllStructuresData());
        Assert.Contains(_board.Errors, static line => line.Contains("Failed to load asset"));
    }

    [Fact]
    public void A_direct_load_reports_its_failure_and_a_single_prop_needs_no_load()
    {
        var placer = new NaturePropsPlacer();
        _board.Host.Await(placer.LoadPropsAsync(BoardBrushing.Brush("Trees"), null, rethrowExceptions: true));
        Assert.NotNull(placer.GetNextProp().Config);

        // The callback fails the test, since a load of the wrong kind must not report success.
        var wrongKind = placer.LoadPropsAsync(BoardBrushing.Brush("Fence"), static _ => Assert.Fail("called back"), rethrowExceptions: true);
        // Polls the task and does not await it, so that the exception stays on the task, wrapped
        // in an AggregateException, and can be examined.
        _board.Host.RunUntil(() => wrongKind.IsCompleted);
        Assert.IsType<InvalidOperationException>(wrongKind.Exception?.InnerException);
        // The failed load has also cleared the props of the earlier one.
        Assert.Null(placer.GetNextProp().Config);

        var config = new NaturePropConfig();
        // Fills the placer without a load, and with one prop to choose from the result is certain.
        placer.SetUpSingleProp(1, "only", config, new EngineRandomProvider());
        Assert.Equal((config, "only"), placer.GetNextProp());
    }

    [Fact]
    public void A_brush_cannot_be_overridden_outside_the_scenario_editor()
    {
        var brush = _board.Host.Load<BrushConfigBase>("Brush_Trees")!;
        var first = brush.PropChances[0];
        var address = first.AssetAddress;

        brush.ScenarioEditorOverrideNaturePropChances([]);
        first.ScenarioEditorOverrideAssetAddress(new());

        // Both calls are refused with an error each, so the first chance still holds the very same
        // address object.
        Assert.Same(address, brush.PropChances[0].AssetAddress);
        Assert.Equal(2, _board.Errors.Count(static line => line.Contains("outside the scenario editor is prohibited")));
    }

    [Fact]
    public void Scene_object_props_are_found_by_ray_sphere_and_box_until_they_are_destroyed()
    {
        using var view = new SceneObjectNatureBrushViewAdapter(GlobalServices.Require<IViewReferenceContainer>().SceneEntityInstancer);
        var template = _board.Host.Load<SceneObject>("Tree_Oak1")!;
        NaturePropId near = new(0), far = new(1);
        view.CreateNaturePropWithCollider(template, 1, 6, new NaturePropData(near, "", new Vector3(10, 0, 0), default, 1));
        view.CreateNaturePropWithCollider(template, 1, 6, new NaturePropData(far, "", new Vector3(20, 0, 0), default, 1));

        // The ray passes both trees at a height of 4 m and has to report the nearer one.
        Assert.True(view.TryFindNatureProp(new Vector3(0, 4, 0), new Vector3(30, 4, 0), out var hit));
        Assert.Equal(near, hit);
        // This path runs 2 m beside the trunks with a radius of 1.5 m, and returns both trees in
        // the order of their distance.
        Assert.Equal([near, far], view.TryFindNatureProps(new Vector3(0, 2, 2), new Vector3(30, 2, 2), 1.5f));
        Assert.Equal([far], view.TryFindNaturePropsAround(new Vector3(22, 2, 0), new Vector3(4), Quaternion.Identity));
        view.DestroyNatureProp(near);
        // The sphere spans x from 7 to 23 and would hold both trees, so only the destruction
        // explains why one is missing.
        Assert.Equal([far], view.TryFindNaturePropsAround(new Vector3(15, 2, 0), 8));
    }

    /// <summary>Draws a fence and checks that it is one unbroken line close to the path, from its start to its end.</summary>
    private void DrawFence(List<Vector2> path)
    {
        _board.SelectStructureBrush("Fence");
        _board.Press(path[0]);
        _board.MoveAlong(path);
        Assert.NotNull(BoardBrushing.VisibleDisc());
        _board.Release();

        // Distances are measured to points and not to segments, so the path is sampled again every
        // 0.4 m. With the original steps of up to 7 m, a piece between two points could seem too
        // far away.
        var line = TestBoard.Trace(0.4f, [.. path]);
        var pieces = Structures.GetAllStructuresData();
        // Relies on the pieces being listed in the order in which they were placed.
        Assert.InRange(Vector2.Distance(path[0], pieces[0].Position.ToXz()), 0, 4);
        Assert.InRange(Vector2.Distance(path[^1], pieces[^1].Position.ToXz()), 0, 4);
        Assert.All(pieces, piece =>
        {
            Assert.Equal(StructureType.BrushedStructure, piece.StructureType);
            Assert.InRange(line.Min(point => Vector2.Distance(point, piece.Position.ToXz())), 0, 2);
        });
        // Pairs each piece with the next; they have no gap if a post of one stands within 1 cm of
        // a post of the other.
        Assert.All(pieces.Zip(pieces.Skip(1)), static pair =>
            Assert.Contains(Posts(pair.First), post => Posts(pair.Second).Any(next => Vector3.Distance(post, next) < 0.01f)));
        Assert.Null(BoardBrushing.VisibleDisc());
        Assert.Empty(_board.Errors);

        static Vector3[] Posts(StructureData piece)
        {
            var axes = StructurePlacementUtils.GetNormalizedStructureDirections(piece);
            // The two directions lead from the middle of the piece to its ends, where the posts
            // stand.
            return [piece.Position + axes.Left, piece.Position + axes.Right];
        }
    }
}
