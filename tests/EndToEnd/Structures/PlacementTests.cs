/*
 * Checks the life of a dragged structure from the shelf or the ground to its drop: where it may
 * land, what cancels it, and what is shown, tinted, replaced or given back. Some tests play real
 * input through the pointer, such as DragFromShelf and MoveByLongPress, while others call the
 * structure service directly to reach states that are hard to hit by hand. Results are read from
 * three places that must agree: the stored structures, the list of notifications and the scene
 * with its containers and meshes. A container carries the model while it floats or falls, and
 * afterwards the structure is drawn from its mesh alone. Frame counts are therefore part of the
 * checks.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Entities;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;
using Korvex.Landscape;
using Korvex.Testing;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.EndToEnd.BuildMenu;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.System.Entities;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.Materials;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.EndToEnd.Structures;

/// <summary>Dragging, dropping and moving structures, and what is shown meanwhile.</summary>
public sealed class PlacementTests : StructureTests
{
    [Fact]
    public void A_structure_dragged_from_the_shelf_floats_drops_and_takes_a_copy()
    {
        var kind = DragFromShelf();
        // Counted while the structure is in the hand: picking it up takes no copy yet, only the
        // drop does.
        var before = Count(kind);
        Board.MoveAlong(TestBoard.Trace(2f, new(0, 0), new(10, 10)));
        var model = Assert.Single(Containers).StructureSceneObject!.Transform;
        // The model floats 1.7 above the ground while it is dragged.
        Assert.True(Vector3.Distance(new Vector3(10, 1.7f, 10), model.Position) < 0.05f, $"{model.Position}");

        Board.Release();
        // After 11 frames the model has reached the ground and is squashed to about 95 percent of
        // its height. The drop is still being animated, so the container exists and the mesh has
        // layer 0.
        Board.Host.Run(11);
        Assert.Equal(0f, model.Position.Y, 0.01f);
        Assert.InRange(model.Scale.Y, 0.94f, 0.96f);
        Assert.Equal(0, Assert.Single(Meshes()).Layer);

        Board.Host.Run(15);
        // After 26 frames the animation is over, the container is gone and the mesh has moved to
        // its final layer.
        Assert.Empty(Containers);
        Assert.NotEqual(0, Assert.Single(Meshes()).Layer);
        Assert.Equal(["began", "placed 0", "finished"], Notifications);
        Assert.Equal(before - 1, Count(kind));
        Assert.False(Reader.IsStructureSelected);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_drag_that_ends_outside_the_area_or_back_on_the_shelf_stores_nothing(bool endsOutside)
    {
        UseDefaultTuning();
        var kind = DragFromShelf();
        var before = Count(kind);
        var onShelf = Board.Host.Input.Pointer with { Y = 100 };
        // The drag first passes over valid ground. The cancel must therefore come from where it
        // ends, and the last valid position must not be used.
        Board.MoveTo(Vector2.Zero);

        if (endsOutside) Board.MoveTo(new Vector2(0, 250));
        else Board.Host.Input.Pointer = onShelf;
        Board.Host.Run(2);
        Board.Release();

        Assert.Equal(["began", "canceled"], Notifications);
        Assert.Empty(Reader.GetAllStructuresData());
        Assert.Empty(Containers);
        Assert.Equal(before, Count(kind));
        // Only a drop outside needs an explanation. Going back to the shelf is a deliberate way to
        // cancel and shows no warning.
        Assert.Equal(endsOutside, Board.Ui.IsVisible("PlacementWarning/Reason"));
        if (endsOutside) Assert.StartsWith("Not your land", Board.Ui.TextOf("PlacementWarning/Reason"));

        Board.Host.Run(310);
        Assert.False(Board.Ui.IsVisible("PlacementWarning/Reason"));
    }

    /// <summary>
    /// At 227 the centre is still inside the area but the plot reaches over its border, while at
    /// 250 the centre itself is outside. The two get different reasons.
    /// </summary>
    [Theory]
    [InlineData(227, "No room: it would reach over the flags")]
    [InlineData(250, "Not your land")]
    public void A_drop_at_the_edge_of_the_area_says_what_is_wrong(float x, string reason)
    {
        UseDefaultTuning();
        DragFromShelf();
        Board.MoveTo(Vector2.Zero);

        Board.MoveTo(new Vector2(x, 0));
        Board.Release();

        Assert.Empty(Reader.GetAllStructuresData());
        Assert.StartsWith(reason, Board.Ui.TextOf("PlacementWarning/Reason"));
    }

    [Fact]
    public void A_long_press_moves_a_structure_with_its_id_and_ownership_or_puts_it_back()
    {
        UseDefaultTuning();
        Place("Villa", 200);
        var villa = Assert.Single(Reader.GetAllStructuresData());
        Notifications.Clear();

        // X 250 is outside the area, so the villa returns to its old place, and its cells there
        // must be marked again.
        MoveByLongPress(new(200, 0), new(250, 0));
        Assert.Equal(["picked up 0", "began", "canceled"], Notifications);
        Assert.Equal(villa.Position, Reader.GetStructure(villa.Id).Position);
        Assert.True(Board.HasFlag(new(200, 0), AreaFlags.Structure));

        MoveByLongPress(new(200, 0), new(160, 10));
        var moved = Assert.Single(Reader.GetAllStructuresData());
        // Still the same id and still unpaid: a move must not turn into a removal followed by a
        // new placement.
        Assert.Equal((villa.Id, StructureType.NotOwnedStructure), (moved.Id, moved.StructureType));
        Assert.True(Vector3.Distance(new Vector3(160, 0, 10), moved.Position) < 0.05f);
        // The cells of the old place are freed and those of the new one are taken.
        Assert.Equal((false, true), (Board.HasFlag(new(200, 0), AreaFlags.Structure), Board.HasFlag(new(160, 10), AreaFlags.Structure)));
        Assert.Equal(moved.Position.X, Assert.Single(Markers).Transform.Position.X);
        Assert.Single(Meshes());
        Assert.False(Reader.IsStructureSelected);
    }

    [Fact]
    public void Escape_drops_a_structure_from_the_hand()
    {
        UseDefaultTuning();
        DragFromShelf();
        Board.MoveTo(Vector2.Zero);
        Board.Host.PressKey(Key.Escape);
        Assert.Empty(Containers);
        // The button is still held after Escape. Further movement and the release must not revive
        // the canceled drag.
        Board.MoveTo(new Vector2(10, 10));
        Board.Release();
        Assert.Empty(Reader.GetAllStructuresData());

        Place("Villa", 0);
        var villa = Assert.Single(Reader.GetAllStructuresData());
        Board.Press(Vector2.Zero);
        Board.Host.Run(30);
        Board.MoveTo(new Vector2(40, 0));
        Assert.True(Reader.IsMovingStructure);
        // For a structure that was already placed, Escape puts it back where it stood instead of
        // removing it.
        Board.Host.PressKey(Key.Escape);
        Board.MoveTo(new Vector2(50, 0));
        Board.Release();
        Assert.Equal(villa.Position, Assert.Single(Reader.GetAllStructuresData()).Position);
    }

    /// <summary>
    /// Each Escape takes back one thing only, the innermost: first the road preview, then the card,
    /// then the structure in the hand, and at last the tool itself.
    /// </summary>
    [Fact]
    public void Escape_puts_a_tool_away_only_when_nothing_else_is_left_to_cancel()
    {
        Press("Tools/Roads");
        Board.DrawRoad(new(-30, -30), new(30, -30));
        PressEscape();
        Assert.True(Board.Roads is { IsActiveRoadSelected: true } roads && !roads.HasSegments(RoadGraphViewType.Preview));

        Press("Tools/Buildings");
        Place("Villa", 0);
        Tap(Vector2.Zero);
        Assert.True(Board.Ui.IsVisible("EditStructure/Card"));
        PressEscape();
        Assert.Equal((false, true), (Board.Ui.IsVisible("EditStructure/Card"), Board.Ui.IsVisible("Track/Bar")));

        Board.Press(Vector2.Zero);
        Board.Host.Run(30);
        PressEscape();
        Board.Release();
        Assert.True(Board.Ui.IsVisible("Track/Bar"));

        PressEscape();
        Assert.False(Board.Ui.IsVisible("Track/Bar"));

        void Press(string control)
        {
            Board.Ui.Press(control);
            Board.Host.Run(30);
        }

        void PressEscape()
        {
            Board.Host.PressKey(Key.Escape);
            Board.Host.Run(30);
        }
    }

    [Fact]
    public void A_structure_moved_onto_the_shelf_goes_back_to_the_inventory()
    {
        var kind = DragFromShelf();
        Board.MoveTo(Vector2.Zero);
        Board.Release();
        Board.Host.Run(30);
        // Counted after the placement, so returning the structure raises the number by exactly
        // one.
        var before = Count(kind);

        Board.Press(Vector2.Zero);
        Board.Host.Run(30);
        Board.Host.Input.Pointer = Board.Host.Input.Pointer with { Y = 100 };
        Board.Host.Run(2);
        Board.Release();

        Assert.Empty(Reader.GetAllStructuresData());
        Assert.Equal(before + 1, Count(kind));
        Assert.False(Reader.IsStructureSelected);
    }

    [Fact]
    public void Nothing_is_built_or_moved_out_of_sight_or_by_accident()
    {
        Board.Host.Host.Services.Device.DotsPerInch = 96;
        Board.Ui.Press("Tools/Buildings");
        Board.Ui.Press("Buttons/More");
        Board.Host.Run(30);
        Board.Host.Input.Pointer = ScreenGestures.Centre(MenuPlayer.Tiles[1].Owner);
        Board.Host.Run();
        Board.Host.Input.Hold(MouseButton.Left);
        // The pointer trembles between two points by (2, 1) and (-2, -1). It covers about 67
        // pixels in 30 frames but is never more than 2.3 away from its start, so this must not
        // count as a drag.
        for (var i = 0; i < 30; i++)
        {
            Board.Host.Input.Pointer += new Vector2(i % 2 == 0 ? 2 : -2, 1 - i % 2 * 2);
            Board.Host.Run();
        }

        Board.Release();
        Assert.Empty(Reader.GetAllStructuresData());

        var shelf = new ShelfPlayer(Board);
        var window = Board.Host.Host.Services.Device.ScreenSize;
        var underTools = ScreenGestures.Centre(Find.Named("Tools")!.FindChild("Clear")!);
        // Three ways to lose a structure by accident: a release 99 pixels to the right of the
        // window, one over a button of the toolbar, and a loss of focus with the button held.
        Action[] slips = [() => Drop(window with { Y = 500 } + new Vector2(99, 0)), () => Drop(underTools), LoseFocus];
        foreach (var slip in slips)
        {
            shelf.PickUp(BoardBrushing.Kind("Cottage"));
            slip();
            Assert.Equal((0, false), (Reader.GetAllStructuresData().Count(), Reader.IsStructureSelected));
        }

        var cottage = Board.Put("Cottage", 0, 0);
        // The same slips with a structure that already stands: it has to return to the origin each
        // time, which also prepares the next round.
        foreach (var slip in slips)
        {
            Lift();
            slip();
            Assert.Equal(Vector3.Zero, Reader.GetStructure(cottage).Position);
        }

        Lift();
        // Five pixels above the lower edge of the window still counts as the shelf, so the cottage
        // is handed back and not put back.
        Drop(new Vector2(window.X / 2, 5)); // below the shelf
        Assert.Empty(Reader.GetAllStructuresData());

        void Lift()
        {
            Board.Press(Vector2.Zero);
            Board.Host.Run(30);
            Board.MoveTo(new Vector2(10, 10));
            Assert.Equal(cottage, Reader.MovingStructureId);
        }

        void Drop(Vector2 pixel)
        {
            Board.Host.Input.Pointer = pixel;
            Board.Host.Run(2);
            Board.Release();
        }

        // The release comes while the window has no focus, and the focus returns only afterwards,
        // as when a player switches to another window in the middle of a drag.
        void LoseFocus()
        {
            Board.Host.Input.HasFocus = false;
            Board.Host.Run();
            Board.Release();
            Board.Host.Input.HasFocus = true;
        }
    }

    [Fact]
    public void A_double_click_on_a_structure_does_not_select_the_one_to_which_the_camera_glides()
    {
        // Ten columns and six rows with a step of 6. The pointer aims at X 30 and Z 6, so there
        // are neighbours on all sides.
        for (var i = 0; i < 60; i++) Board.Put("Kiosk", i % 10 * 6, i / 10 * 6);
        Board.LookAt(Vector2.Zero);
        Board.MoveTo(new Vector2(30, 6));
        var selected = Click();

        // The camera has begun to glide, so another kiosk may now lie under the resting pointer.
        // The second click must still belong to the first one.
        Board.Host.Run(10);

        Assert.NotNull(selected);
        Assert.Equal(selected, Click());

        StructureId? Click()
        {
            Board.Host.Input.Hold(MouseButton.Left);
            Board.Host.Run(2);
            Board.Release();
            return Reader.GetCurrentHighlightedStructureId();
        }
    }

    [Fact]
    public void A_slow_click_on_a_roof_leaves_the_houses_of_a_street_in_place()
    {
        Board.Host.Host.Services.Device.DotsPerInch = 96;
        Board.BuildRoad(new(-60, 0), new(60, 0));
        Board.SelectTool(BuildToolType.Structures);
        for (var i = 0; i < 3; i++) Place("TownHouse", 8 * i, 10);
        Place("Cottage", -30, 10);

        // The heights are paired with the houses in the order of placement: three town houses,
        // then the cottage.
        foreach (var (house, height) in Reader.GetAllStructuresData().Zip([12f, 12f, 12f, 7f]))
        {
            var plot = new Vector2(house.Position.X, house.Position.Z);
            Board.LookAt(plot);
            // The pointer holds the roof, whose pixel corresponds to ground behind the house. If
            // the house jumped there on being lifted, it would change its place although the
            // pointer hardly moves.
            var roof = Camera.Main!.WorldToScreen(house.Position + new Vector3(0, height, 0));
            Board.Host.Input.Pointer = new Vector2(roof.X, roof.Y);
            Board.Host.Run();
            Board.Host.Input.Hold(MouseButton.Left);
            Board.Host.Run(30);
            Assert.Equal(house.Id, Reader.MovingStructureId);
            Board.Host.Input.Pointer += new Vector2(2, 1);
            Board.Host.Run(2);
            Board.Release();

            var after = Reader.GetStructure(house.Id);
            Assert.True(Vector3.Distance(house.Position, after.Position) < 0.05f, $"{house.Position} became {after.Position}");
            // A quaternion and its negative are the same rotation, so the absolute value of the
            // product is compared with 1.
            Assert.Equal(1f, MathF.Abs(Quaternion.Dot(house.Rotation, after.Rotation)), 0.001f);
        }
    }

    [Fact]
    public void A_structure_held_by_its_roof_glides_to_the_pointer()
    {
        Board.Put("TownHouse", 0, 0, yaw: 90);
        Board.LookAt(Vector2.Zero);
        var roof = Camera.Main!.WorldToScreen(new Vector3(0, 11, 0));
        Board.Host.Input.Pointer = new Vector2(roof.X, roof.Y);
        Board.Host.Run();
        Board.Host.Input.Hold(MouseButton.Left);
        Board.Host.Run(50);
        var model = Assert.Single(Containers).StructureSceneObject!.Transform;

        Board.Host.Input.Pointer += new Vector2(0, 30);
        Board.Host.Run();
        var plot = Reader.BeingPlacedStructurePosition;
        Assert.True(plot.Length() > 10);
        // The logical position jumps at once, but the model follows gradually. With a plot 12
        // away, for example, the model may be between 0.1 and 6 from the origin after the first
        // frame.
        Assert.InRange(model.Position.ToXz().Length(), 0.1f, plot.Length() / 2);

        Board.Host.Run(12);
        // After 12 more frames the model has caught up and floats 1.7 above the plot with the same
        // rotation.
        Assert.True(Vector3.Distance(plot + new Vector3(0, 1.7f, 0), model.Position) < 0.01f, $"{model.Position}");
        Assert.Equal(1f, MathF.Abs(Quaternion.Dot(Reader.BeingPlacedStructureRotation, model.Rotation)), 0.001f);
    }

    [Fact]
    public void A_drop_on_the_shelf_is_canceled_also_where_no_ground_is_behind_it()
    {
        DragFromShelf();
        var onShelf = Board.Host.Input.Pointer with { Y = 100 };
        Board.MoveTo(Vector2.Zero);
        Assert.True(Reader.BeingPlacedStructurePositionValid);
        // The offset moves the point that is projected onto the ground far up the screen, so no
        // ground is hit any more. The shelf must be recognised by the pointer itself.
        BoardBrushing.Tune(BoardBrushing.Config<StructuresGlobalConfig>(), "_dragScreenFingerOffset", new Vector2(0, 20000));

        Board.Host.Input.Pointer = onShelf;
        Board.Host.Run(2);
        Board.Release();

        Assert.Equal(["began", "canceled"], Notifications);
    }

    [Fact]
    public void Nothing_is_shown_until_the_drag_meets_the_ground()
    {
        // Begun through the service, the drag has no position yet. A model shown now would appear
        // at some arbitrary place.
        BeginDrag("Cottage");
        Board.Host.Run(3);
        Assert.Empty(Containers);

        Service.MoveBeingPlacedStructure(new Vector3(50, 0, 0));
        Board.Host.Run(20);

        Assert.Equal(new Vector3(50, 1.7f, 0), Assert.Single(Containers).StructureSceneObject!.Transform.Position);
    }

    [Fact]
    public void Rays_report_the_nearest_structure_once_or_the_one_they_are_aimed_at()
    {
        var near = Board.Put("Cottage", 0, 0);
        var far = Board.Put("Cottage", 30, 0);
        var from = new Vector3(-30, 2, 0);

        Assert.True(Reader.TrySimpleRayCast(from, new Vector3(60, 2, 0), out var first));
        // The ray to the far cottage passes through the near one, but a ray aimed at a given
        // structure ignores what stands in front.
        Assert.True(Reader.TrySimpleRayCast(from, far, out var aimed));
        Assert.Equal((near, far), (first.HitStructure, aimed.HitStructure));
        // The first ray ends at X -20, before the cottage. The second and third both reach it, and
        // the cottage is reported once, with the index of the first ray that hit.
        var hit = Assert.Single(Reader.RayCast([(from, new(-20, 2, 0)), (from, new(0, 2, 0)), (from, new(0, 3, 0))], onlyFirstHit: false));
        Assert.Equal(1, hit.HitRayIndex);
    }

    [Fact]
    public void The_air_beside_a_roof_belongs_to_no_building()
    {
        var near = Board.Put("Cottage", 0, 0);
        var far = Board.Put("Cottage", 14, 0);
        // The ray falls by 0.72 per unit. It passes high beside the near roof and arrives at X 14,
        // the far cottage, at a height of about 4.3.
        var (from, to) = (new Vector3(0, 14.4f, 0), new Vector3(20, 0, 0));

        // The plain ray cast reports both, nearest first, whereas the simple one passes over the
        // near cottage because the ray meets only air there.
        Assert.Equal([near, far], Reader.RayCast(from, to).Select(static hit => hit.HitStructure));
        Assert.True(Reader.TrySimpleRayCast(from, to, out var seen));
        Assert.Equal(far, seen.HitStructure);

        Service.DestroyStructure(far);
        Assert.False(Reader.TrySimpleRayCast(from, to, out _));
        Assert.True(Reader.TrySimpleRayCast(new Vector3(-8, 4, 5), new Vector3(-5, 0, 5), out _), "the lawn of a plot belongs to it");
    }

    [Fact]
    public void A_lamp_post_may_be_missed_by_a_little_but_hides_nothing()
    {
        var lamp = Board.Put("StreetLamp", 0, 0);

        Assert.Equal(lamp, FoundBesidePost());

        var house = Board.Put("Cottage", 0, 10);
        Assert.Equal(house, FoundBesidePost());

        // The ray runs parallel to Z, one unit beside the post. The lamp is found by this near
        // miss only while nothing else is hit properly: the cottage at Z 10 wins although it is
        // further away.
        StructureId FoundBesidePost() =>
            Reader.TrySimpleRayCast(new Vector3(1, 3, -20), new Vector3(1, 3, 20), out var hit) ? hit.HitStructure : StructureId.INVALID;
    }

    [Fact]
    public void A_tint_keeps_its_first_reason_until_the_structure_is_valid_again()
    {
        var id = Board.Put("Cottage", 0, 0);

        Service.SetStructureInvalid(id, CollisionReason.CollideWithBeingPlacedStructure);
        Service.SetStructureInvalid(id, CollisionReason.CollideWithNewRoad);
        // The second reason is ignored while the first one holds. Only after SetStructureValid can
        // another colour be set.
        Assert.Equal([MaterialUtils.GetInvalidColor(CollisionReason.CollideWithBeingPlacedStructure)], Tints());

        Service.SetStructureValid(id);
        Service.SetStructureInvalid(id, CollisionReason.CollideWithNewRoad);
        Assert.Equal([MaterialUtils.GetInvalidColor(CollisionReason.CollideWithNewRoad)], Tints());
    }

    [Fact]
    public void The_sails_of_a_placed_windmill_turn_and_its_tower_does_not()
    {
        Board.Put("Windmill", 0, 0);
        var world = EntityWorld.Default;
        var roots = new List<Entity>();
        world.Query(typeof(EcsStructureTag)).CopyTo(roots);
        // The entities of a structure are linked in a group that contains the root, so the
        // transforms of all parts can be compared before and after.
        var parts = world.Get<LinkedGroup>(Assert.Single(roots)).Members;
        var before = parts.ToDictionary(static part => part, part => world.Get<EntityTransform>(part));

        Board.Host.Run(10);

        // Exactly one part may have changed, and it must not be the root, which would turn the
        // whole mill.
        Assert.NotEqual(roots[0], Assert.Single(parts, part => world.Get<EntityTransform>(part) != before[part]));
    }

    [Fact]
    public void Protected_and_brushed_structures_ignore_touches_and_so_does_the_diorama_view()
    {
        var fixedHouse = Board.Put("Villa", 0, 0, layer: PlacementSource.ChallengeSpace);
        Board.Put("Villa", 60, 0, type: StructureType.BrushedStructure);
        // This villa can normally be touched, so when it ignores the click below, the diorama view
        // is the reason.
        Board.Put("Villa", 120, 0);
        Notifications.Clear();

        foreach (var x in new[] { 0, 60 })
        {
            Tap(new(x, 0));
            MoveByLongPress(new(x, 0), new(x, 20));
        }

        Board.LookAt(new(120, 0));
        Board.MoveTo(new(120, 0));
        Board.Service<ICameraService>().SetViewMode(CameraViewMode.Diorama, isChangeSmooth: false);
        Board.Host.Run(40);
        Board.Host.Input.Hold(MouseButton.Left);
        Board.Host.Run(2);
        Board.Release();

        Assert.False(Service.DestroyStructure(fixedHouse));
        Assert.Null(Reader.GetCurrentHighlightedStructureId());
        Assert.Empty(Notifications);
    }

    [Fact]
    public void A_structure_carried_into_the_sky_stays_where_the_ground_was_last_hit()
    {
        Place("Cottage", 100);
        Board.Press(new(100, 0));
        Board.Host.Run(30);
        Board.MoveTo(new(110, 0));

        // The pixel offset sends the pointer so far up that its ray meets no ground. The last
        // position that was hit, X 110, remains in force for the drop.
        Board.MoveTo(new(110, 0), pixelOffset: new Vector2(0, 20000));
        Board.Release();

        Assert.Equal(110f, Assert.Single(Reader.GetAllStructuresData()).Position.X, 0.05f);
    }

    [Fact]
    public void A_drop_before_the_first_move_is_canceled_even_after_a_valid_placement()
    {
        // The earlier placement leaves a valid position behind. The new drag must not inherit it,
        // or the drop would build a second cottage at X 100.
        Place("Cottage", 100);
        Notifications.Clear();

        BeginDrag("Cottage");
        Service.TryPlaceBeingPlacedStructure();
        Board.Host.Run(30);

        Assert.Equal(["began", "canceled"], Notifications);
        Assert.Empty(Containers);
    }

    [Fact]
    public void What_is_in_the_way_is_tinted_until_the_drag_leaves_it()
    {
        // A block without a free side within reach, so the dragged structure cannot snap away.
        for (var i = 0; i < 25; i++) Board.Put("Cottage", (i % 5 - 2) * 12, (i / 5 - 2) * 12);
        Board.Put("Cottage", 100, 0, type: StructureType.BrushedStructure);
        BeginDrag("Kiosk");

        Service.MoveBeingPlacedStructure(Vector3.Zero);
        Assert.False(Reader.BeingPlacedStructurePositionValid);
        // Of the 25 cottages only the one in the way is tinted.
        Assert.Equal([MaterialUtils.GetInvalidColor(CollisionReason.CollideWithBeingPlacedStructure)], Tints());

        Service.MoveBeingPlacedStructure(new Vector3(100, 0, 0));
        // A brushed structure does not block the drop, as it would be replaced. It gets a
        // different colour, and the cottage from before has lost its tint.
        Assert.True(Reader.BeingPlacedStructurePositionValid);
        Assert.Equal([MaterialUtils.GetInvalidColor(CollisionReason.BrushedStructureUnderneathPlaceStructure)], Tints());

        // Choosing another tool ends the drag, which has to remove the tint and both selections as
        // well.
        Board.SelectTool(BuildToolType.RoadNetwork);
        Assert.Empty(Tints());
        Assert.Equal((false, false), (Reader.BeingPlacedStructureSelected, Reader.IsStructureSelected));
    }

    [Fact]
    public void A_drop_replaces_brushed_structures_and_props_on_its_plot()
    {
        Board.Paint("Flowers", Vector2.Zero);
        Board.Put("Kiosk", 9, 0, type: StructureType.BrushedStructure);
        Assert.Contains(BoardBrushing.Props, static prop => prop.Position.Length() < 4);
        Board.Put("Kiosk", 60, 0, type: StructureType.BrushedStructure);
        Notifications.Clear();

        Place("Cottage", 2);

        // The brushed kiosk 0 at X 9 overlaps the plot and goes before the cottage is stored as 2.
        // Kiosk 1 at X 60 is out of reach and stays.
        Assert.Equal(["began", "destroyed 0", "placed 2", "finished"], Notifications);
        Assert.DoesNotContain(BoardBrushing.Props, static prop => prop.Position.Length() < 4);
        Assert.Empty(Reader.GetInvalidStructures());
    }

    [Fact]
    public void Each_drop_has_its_own_container_and_a_structure_destroyed_in_mid_air_stays_gone()
    {
        PlaceRow("Cottage", 3);
        // After two frames all three cottages are still falling, so a container shared between
        // drops would show up as a lower count.
        Board.Host.Run(2);
        Assert.Equal(3, Containers.Count);

        Service.DestroyStructure(Reader.GetUserStructurePlacementOrder()[1]);
        Assert.Equal(2, Containers.Count);
        Board.Host.Run(30);

        Assert.Empty(Containers);
        // The two others have landed and reached their final layer. The end of the drop animation
        // must not bring the destroyed one back.
        Assert.Equal([true, true], Meshes().Select(static mesh => mesh.Layer != 0));
    }

    [Fact]
    public void Removing_a_structure_keeps_the_cells_that_it_shared_with_its_neighbour()
    {
        Board.Put("Cottage", 0, 0);
        var overlapping = Board.Put("Cottage", 10, 0);

        Service.DestroyStructure(overlapping);

        // X 5.5 lies on both plots and remains taken by the cottage at 0. X 8.5 belonged only to
        // the removed one and becomes free.
        Assert.True(Board.HasFlag(new(5.5f, 0), AreaFlags.Structure));
        Assert.False(Board.HasFlag(new(8.5f, 0), AreaFlags.Structure));
    }

    [Fact]
    public void A_road_tints_the_structures_it_crosses_and_returns_their_copies_when_it_is_built()
    {
        var before = CountAtHand("Cottage");
        Place("Cottage", 0);
        Place("Cottage", 0, 40);

        Board.DrawRoad(new(-40, 0), new(40, 0));
        Assert.Equal([MaterialUtils.GetInvalidColor(CollisionReason.CollideWithNewRoad)], Tints());
        Board.Host.Run(10);
        Assert.Equal(TestBoard.Reader<LocaDataReader>().Tr("ScenarioBuildView_RoadClearsOne"), Board.Ui.TextOf("Refusal/Reason"));
        Board.Confirm();

        Assert.Equal(40f, Assert.Single(Reader.GetAllStructuresData()).Position.Z);
        // Two cottages were taken and the road gave one back, which leaves one fewer than at the
        // start. The cottage at Z 40 is not touched.
        Assert.Equal(before - 1, CountAtHand("Cottage"));
    }

    [Fact]
    public void A_resting_pointer_keeps_the_dragged_structure_still()
    {
        Board.BuildRoad(new(-60, 0), new(0, 0), new(40, 30));
        for (var i = 0; i < 4; i++) Place(i % 2 == 0 ? "TownHouse" : "Cottage", -40 + 11 * i, 10);
        BeginDrag("TownHouse");

        // Visits a grid of 20 by 20 points, X from -55 to 26.7 and Z from -15 to 34.4, across the
        // road and the houses, where snapping has several candidates.
        for (var i = 0; i < 400; i++)
        {
            var pointer = new Vector3(-55 + i % 20 * 4.3f, 0, -15 + i / 20 * 2.6f);
            Service.MoveBeingPlacedStructure(pointer);
            Service.MoveBeingPlacedStructure(pointer);
            Service.MoveBeingPlacedStructure(pointer);
            // Three equal moves give the snapping time to settle. A fourth must not change the
            // result, or the structure would jump to and fro under a still pointer.
            var settled = Reader.BeingPlacedStructurePosition;
            Service.MoveBeingPlacedStructure(pointer);
            Assert.True(Vector3.Distance(settled, Reader.BeingPlacedStructurePosition) < 0.05f, $"It flickers at {pointer}.");
        }
    }

    [Fact]
    public void The_flags_around_the_lawn_make_room_for_a_plot_that_reaches_over_them()
    {
        var before = FlagsNear(new(0, 0, 240)).Count;
        Assert.True(before > 0);

        var house = Board.Put("Cottage", 0, 237, yaw: 10);
        Board.Host.Run(2);
        Assert.Empty(FlagsNear(new(0, 0, 240)));
        // Only the flags at the plot give way, and those 12 units further along the border stay.
        Assert.NotEmpty(FlagsNear(new(12, 0, 240)));

        Service.DestroyStructure(house);
        Board.Host.Run(2);
        Assert.Equal(before, FlagsNear(new(0, 0, 240)).Count);

        // Collects the mesh vertices of the flags in a box of 5 to either side in X and 1 in Z, so
        // the count shows whether anything is drawn there.
        static List<Vector3> FlagsNear(Vector3 place) =>
        [
            .. Find.All<PegsAndString>().Single().GetComponentsInChildren<MeshRenderer>()
                .SelectMany(static renderer => renderer.Mesh!.Positions)
                .Where(vertex => MathF.Abs(vertex.X - place.X) < 5 && MathF.Abs(vertex.Z - place.Z) < 1),
        ];
    }

    private static int Count(ResourceRef<StructureResource> kind) => TestBoard.Reader<IInventoryDataReader>().GetLocalItemCount(kind);

    /// <summary>
    /// Meshes without a tint have an overlay with alpha 0 and are left out, so an empty list means
    /// that nothing is tinted.
    /// </summary>
    private static List<Color> Tints() =>
        [.. Meshes().Select(static mesh => mesh.Material.Values.GetColor("_ColorOverlay")).Where(static tint => tint.A > 0)];

    /// <summary>Presses the first tile and pulls it up until the placement begins.</summary>
    private ResourceRef<StructureResource> DragFromShelf()
    {
        Board.Ui.Press("Tools/Buildings");
        Board.Host.Run(30);
        var tile = MenuPlayer.Tiles[0];
        Board.Host.Input.Pointer = ScreenGestures.Centre(tile.Owner);
        Board.Host.Run();
        Board.Host.Input.Hold(MouseButton.Left);
        // Ten steps of 20 pixels pull the tile up by 200, with a frame before each step so that
        // the gesture is seen as a movement. The button stays held, and the caller has to release
        // it.
        for (var i = 0; i < 10; i++)
        {
            Board.Host.Run();
            Board.Host.Input.Pointer += new Vector2(0, 20);
        }

        return tile.Resource;
    }

    /// <summary>
    /// The press must last 30 frames before the pointer moves, or it would not pick the structure
    /// up. The frames at the end let the drop finish.
    /// </summary>
    private void MoveByLongPress(Vector2 from, Vector2 to)
    {
        Board.Press(from);
        Board.Host.Run(30);
        Board.MoveAlong(TestBoard.Trace(5f, from, to));
        Board.Release();
        Board.Host.Run(30);
    }
}
