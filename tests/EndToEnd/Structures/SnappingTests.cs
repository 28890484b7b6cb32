/*
 * Drives structure placement on a test board and checks where a dragged building snaps, which way
 * it turns and when a spot is refused. A test tunes the board, puts down roads and structures,
 * then calls BeginDrag and MoveTo, which act on the placement service; Front, Snap and the
 * assertions read the outcome back through the structures reader. Distances depend on tuning:
 * kiosks snap 16 metres apart after WithDefaultStructureTuning, but 8 apart without it.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Physics;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Core.Structures.Validation;
using Korvex.Vantor.Global.Configs;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.EndToEnd.Structures;

public sealed class SnappingTests : IDisposable
{
    private static readonly StructureType[] _buildings = [StructureType.PurchasedStructure, StructureType.NotOwnedStructure];

    private readonly TestBoard _board = new();

    private static IStructuresDataReader Structures => TestBoard.Reader<IStructuresDataReader>();

    private static Vector3 Front => Vector3.Transform(Vectors.Forward, Structures.BeingPlacedStructureRotation);

    private static StructureSnappingEvaluation? Snap => Structures.GetLastSnappingEvaluation();

    public void Dispose()
    {
        // xUnit makes a new instance for each test and disposes it afterwards, so errors collected
        // by the board fail the test that caused them. They are copied first and asserted last, so
        // the board is released even when the assertion throws.
        var errors = _board.Errors.ToArray();
        _board.Dispose();
        Assert.True(errors.Length == 0, string.Join('\n', errors));
    }

    [Fact]
    public void A_building_slides_along_the_side_of_its_neighbour_and_faces_it()
    {
        _board.WithDefaultStructureTuning();
        _board.Put("Kiosk", 0, 0);

        BeginDrag("Kiosk", 20, 5);
        AssertAt(16, 5);
        AssertNear(-Vectors.Right, Front);

        BeginDrag("Kiosk", 20, 0);
        AssertAt(16, 0);
    }

    [Fact]
    public void Away_from_roads_no_front_faces_a_wall_while_another_side_is_free()
    {
        var configs = TestBoard.Reader<IConfigDataReader>();
        var towardsCamera = Vectors.Normalize(-TestBoard.Reader<CameraDataReader>().GetForward() with { Y = 0 });
        string[] kinds = ["Cottage", "Bungalow", "Villa", "TownHall", "Kiosk", "RowHouses", "Church", "TownHouse"];
        var facingCamera = 0;
        var checkedPlaces = 0;
        foreach (var neighbour in kinds)
        {
            var id = _board.Put(neighbour, 0, 0, yaw: 20);
            foreach (var kind in kinds)
            {
                var depth = configs.GetStructureConfig(BoardBrushing.Kind(kind))!.GetSize(4).Z;
                BeginDrag(kind, 100, 100);
                for (var step = 0; step < 48; step++)
                {
                    // Integer division makes three rings of 16 directions: steps 0 to 15 lie 8
                    // metres out, 16 to 31 lie 13 and 32 to 47 lie 18.
                    var (sin, cos) = MathF.SinCos(step * MathF.Tau / 16);
                    var distance = 8 + step / 16 * 5;
                    MoveTo(sin * distance, cos * distance);
                    if (!Structures.BeingPlacedStructurePositionValid || Snap is { LineSnapNormal: var normal } && normal == Vector3.Zero) continue;

                    checkedPlaces++;
                    var place = Structures.BeingPlacedStructurePosition;
                    // The ray starts above the centre of the plot, so 1.45 depths reach 0.95 of a
                    // depth beyond the front edge: 11.4 metres for a depth of 12.
                    var wall = Structures.RayCast(place + Vector3.UnitY, place + Vector3.UnitY + Front * (depth * 1.45f)).Count > 0;
                    Assert.False(wall, $"{kind} at {place} faces the wall of {neighbour}");
                    if (Vector3.Dot(Front, towardsCamera) > 0.7f) facingCamera++;
                }
            }

            _board.Service<IStructureService>().CancelCurrentStructurePlacement();
            _board.Service<IStructureService>().DestroyStructure(id);
        }

        // At most 3072 places can be checked (8 neighbours, 8 kinds, 48 steps); the lower limit
        // keeps the test from passing because nearly all were skipped.
        Assert.True(checkedPlaces > 500, $"only {checkedPlaces} places");
        Assert.True(facingCamera > checkedPlaces / 2, $"{facingCamera} of {checkedPlaces} face the camera");
    }

    [Fact]
    public void The_default_window_lags_one_move_behind_the_pointer()
    {
        _board.WithDefaultStructureTuning();
        _board.Put("Kiosk", 100, 0);

        // The first move finds nothing, and only the second move to the same point snaps. The same
        // layout around the origin snaps at once in the sliding test, so the neighbour has to
        // stand far out here.
        BeginDrag("Kiosk", 120, 5);
        Assert.Null(Snap);
        Assert.Equal((-1, ""), (StructureSnappingGlobalConfig.Weight, StructureSnappingGlobalConfig.SnappedStructureId));

        MoveTo(120, 5);
        AssertAt(116, 5);
        Assert.Equal(4, StructureSnappingGlobalConfig.Weight, 0.05f);
        Assert.Equal(("Index: UserSpace|0", ""), (StructureSnappingGlobalConfig.SnappedStructureId, StructureSnappingGlobalConfig.SnappedSegmentId));
    }

    [Fact]
    public void A_road_six_metres_away_wins_over_a_building_four_metres_away_until_the_pointer_leaves_it()
    {
        _board.WithDefaultRoadTuning().WithDefaultStructureTuning().BuildRoad(new(-60, -16), new(60, -16));
        var neighbour = _board.Put("Kiosk", -20, 6);

        // The road would put the centre at Z 0, which is 6 metres from the pointer; the kiosk
        // would put it at X -4 (-20 plus 16), which is 4 metres away.
        BeginDrag("Kiosk", 0, 6);
        Assert.NotNull(Snap?.SegmentId);
        Assert.Equal(0, Structures.BeingPlacedStructurePosition.Z, 0.1f);
        AssertNear(-Vectors.Forward, Front);

        MoveTo(0, 9);
        Assert.Equal(neighbour, Snap?.StructureId);
    }

    [Fact]
    public void Unsnapped_places_report_the_first_rule_they_break()
    {
        _board.WithDefaultRoadTuning().WithDefaultStructureTuning().BuildRoad(new(-30, -60), new(30, -60));
        _board.Host.Run(2);
        _board.Put("Kiosk", 0, 0);
        _board.Put("Kiosk", 300, 0);
        _board.Put("Kiosk", 60, 0, type: StructureType.BrushedStructure);
        // Each block stands 8 metres along X and Z from a centre validated below, at the corner of
        // the kiosk's 16 metre plot. Ground raised by 5 is refused, by 4.99 accepted.
        RaiseGround(108, 8, 5);
        RaiseGround(148, 8, 4.99f);

        Assert.Equal(ValidationResult.StructureFailCollidesWithStructure, Validate(10, 0));
        // This kiosk lies past the edge of the land, yet the collision is reported, so that rule
        // comes before the bounds.
        Assert.Equal(ValidationResult.StructureFailCollidesWithStructure, Validate(300, 10));
        Assert.Equal(ValidationResult.StructureFailOutOfBounds, Validate(235, 100));
        Assert.Equal(ValidationResult.StructureFailOther, Validate(100, 0));
        Assert.Equal(ValidationResult.Success, Validate(140, 0));
        Assert.Equal(ValidationResult.StructureFailCollidesWithRoad, Validate(0, -50));
        Assert.Equal(ValidationResult.Success, Validate(60, 0));
        Assert.Equal(ValidationResult.StructureFailCollidesWithStructure, Validate(60, 0, [StructureType.BrushedStructure]));
    }

    [Fact]
    public void Terraces_join_wall_to_wall_but_a_row_ends_at_the_edge_of_the_buildable_area()
    {
        _board.Put("TownHouse", 0, 0, yaw: 30);
        var right = Vector3.Transform(Vectors.Right, Rotations.Euler(0, 30, 0));
        foreach (var side in (int[])[-1, 1])
        {
            // With a yaw of 30, right is about (0.87, 0, -0.5), so 8 metres along it is (6.93, 0,
            // -4), and the pointer at (9.5, -2) has to be pulled there. The other side works
            // likewise.
            BeginDrag("GabledHouse", side * 7.5f + 2, side * -4 + 2);
            AssertAt(side * 8 * right.X, side * 8 * right.Z);
            Assert.Equal(30, Vectors.Heading(Front), 0.01f);
        }

        _board.Put("TownHouse", 229, 0);
        BeginDrag("GabledHouse", 237, 2);
        AssertAt(237, 0);
        _board.Service<IStructureService>().TryPlaceBeingPlacedStructure();
        BeginDrag("GabledHouse", 245, 2);
        Assert.False(Structures.BeingPlacedStructurePositionValid);
    }

    [Fact]
    public void Authored_snap_points_are_those_of_their_behaviour_and_a_corner_turns_the_row()
    {
        var configs = TestBoard.Reader<IConfigDataReader>();
        foreach (var kind in Balancing.GetAllRefs<StructureResource>())
        {
            var config = configs.GetStructureConfig(kind)!;
            var authored = config.SnapPoints;
            config.CalculateSnapPoints();
            Assert.Equivalent(authored, config.SnapPoints, strict: true);
        }

        var corner = configs.GetStructureConfig(BoardBrushing.Kind("CornerShop"))!;
        BoardBrushing.Tune(corner, "_snappingBehaviour", SnappingBehaviour.TerraceCornerLeft);
        // Snap points follow from the behaviour, so they are recalculated after the tuning and
        // before a drag uses them.
        corner.CalculateSnapPoints();
        _board.Put("CornerShop", 0, 0);

        BeginDrag("TownHouse", 0, -10);

        AssertAt(-2, -10);
        AssertNear(Vectors.Right, Front);
    }

    [Fact]
    public void A_reused_result_does_not_outlive_its_drag()
    {
        BoardBrushing.Tune(BoardBrushing.Config<StructureSnappingGlobalConfig>(), "_reuseLastResultRange", 5f);
        _board.Put("Kiosk", 0, 0);
        BeginDrag("Kiosk", 8.5f, 0);
        // A move of 3 metres stays within the reuse range of 5, so the earlier result at (8, 0) is
        // kept.
        MoveTo(8.5f, 3);
        AssertAt(8, 0);
        _board.Service<IStructureService>().TryPlaceBeingPlacedStructure();

        BeginDrag("Kiosk", 8.5f, 0);

        // The spot is now taken. The new drag may be refused or find a place at least 7 metres
        // away, but must not be valid near the old one.
        Assert.False(Structures.BeingPlacedStructurePositionValid && Vector3.Distance(Structures.BeingPlacedStructurePosition, new(8, 0, 0)) < 7);
    }

    [Theory]
    [InlineData("Footpath")]
    [InlineData("Lane")]
    [InlineData("Street")]
    public void Houses_snap_to_both_sides_and_the_dead_ends_of_roads_without_standing_on_any(string type)
    {
        _board.SelectRoad(type);
        _board.BuildRoad(new(-50, -10), new(50, 10));
        // At X -20 the first road has Z -4, so this one meets it there and ends free at Z 40. The
        // next stops at Z 22, 18 metres short of the first, so both its ends are free.
        _board.BuildRoad(new(-20, 40), new(-20, -4));
        _board.BuildRoad(new(20, 60), new(20, 22));
        _board.Host.Run(2);
        var halfWidth = TestBoard.Reader<IConfigDataReader>().GetRoadConfig(TestBoard.RoadType(type))!.Width / 2;
        var centreLine = _board.Segments
            .SelectMany(id => Enumerable.Range(0, 101).Select(i => _board.Roads.GetPositionAtPercentage(id, i / 100f, false, RoadGraphViewType.Default)))
            .ToArray();

        foreach (var (x, z) in ((float, float)[])[(0, 12), (0, -12), (-56 - halfWidth, -12), (56 + halfWidth, 12)])
        {
            BeginDrag("Cottage", x, z);
            Assert.True(Snap?.SegmentId is not null, $"no road snap at {x}, {z}");
        }

        for (var x = -70f; x <= 70; x += 1.7f)
        {
            for (var z = -25f; z <= 70; z += 1.7f)
            {
                MoveTo(x, z);
                if (Snap is not { } snap) continue;
                var toLocal = Quaternion.Conjugate(snap.Rotation);
                // In the plot's own frame, taking 6 off each axis and clamping at zero leaves the
                // distance from the 12 metre plot to the centre line: a point at (2, 0, 9) gives
                // 3, one inside gives 0.
                var clearance = centreLine.Min(point => Vector3.Max(
                    Vector3.Abs(Vector3.Transform(point - snap.SnappedPosition, toLocal)) - new Vector3(6), Vector3.Zero).Length());
                // Up to 1.3 metres of overlap is tolerated: a road with a half width of 3 needs a
                // clearance above 1.7.
                Assert.True(clearance > halfWidth - 1.3f, $"pointer at {x}, {z}: the plot is {halfWidth - clearance} m on the road");
            }
        }
    }

    [Fact]
    public void A_row_of_terraces_continues_along_a_diagonal_street()
    {
        _board.BuildRoad(new(-60, -45), new(60, 45));
        _board.Host.Run(2);
        var along = new Vector3(0.8f, 0, 0.6f);
        BeginDrag("TownHouse", -46, -22);
        for (var i = 0; i < 9; i++)
        {
            // Position and front are read before the house is placed, while they belong to the
            // current drag. The pointer aims half a metre past the next 8 metre slot and one metre
            // towards the street, so the snap has to correct both.
            var previous = Structures.BeingPlacedStructurePosition;
            var pointer = previous + along * 8.5f + Front;
            _board.Service<IStructureService>().TryPlaceBeingPlacedStructure();

            BeginDrag("TownHouse", pointer.X, pointer.Z);

            Assert.Equal(8, Vector3.Distance(previous, Structures.BeingPlacedStructurePosition), 0.01f);
        }
    }

    [Fact]
    public void A_building_dragged_onto_another_is_refused_there_instead_of_jumping_to_the_other_side_of_the_road()
    {
        _board.BuildRoad(new(-60, 0), new(0, 0));
        _board.Host.Run(2);
        _board.Put("Cottage", -4, 10, yaw: 180);
        _board.Put("Cottage", -18, 10, yaw: 180);

        foreach (var x in (float[])[-10, -6])
        {
            // The cottages fill X -24 to -12 and -10 to 2, so a 12 metre plot at either pointer
            // overlaps one of them at least.
            BeginDrag("Cottage", x, 8);

            AssertAt(x, 8);
            Assert.False(Structures.BeingPlacedStructurePositionValid);
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(31)]    // a second road, whose row stands back to back with the first
    public void A_building_dragged_onto_another_does_not_jump_to_the_row_behind(float secondRoad)
    {
        _board.BuildRoad(new(-60, 0), new(60, 0));
        if (secondRoad > 0) _board.BuildRoad(new(-60, secondRoad), new(60, secondRoad));
        _board.Host.Run(2);
        for (var x = -36; x <= 36; x += 12) _board.Put("Cottage", x, 9, yaw: 180);

        // The row's plots run from Z 3 to 15, so each pointer from 4 to 14 lies inside them; 16 is
        // past their back, where a place is accepted.
        for (var z = 4f; z < 15; z++)
        {
            BeginDrag("Cottage", 0, z);
            Assert.False(Structures.BeingPlacedStructurePositionValid, $"pointer at {z}: placed at {Structures.BeingPlacedStructurePosition}");
        }

        BeginDrag("Cottage", 0, 16);
        Assert.True(Structures.BeingPlacedStructurePositionValid);
    }

    [Theory]
    [InlineData(225, true)]    // the plot ends half a metre outside the land
    [InlineData(228, false)]
    public void A_house_beside_a_road_does_not_stand_across_the_edge_of_the_land(float road, bool fits)
    {
        _board.BuildRoad(new(road, -60), new(road, 60));
        _board.Host.Run(2);

        // The pointer is the same in both cases, but the plot follows the road: 3 metres further
        // out, half a metre over the edge becomes 3.5.
        BeginDrag("Cottage", 234, 0);

        Assert.Equal(fits, Structures.BeingPlacedStructurePositionValid);
    }

    private static void RaiseGround(float x, float z, float height)
    {
        var block = new SceneObject("Hill") { Layer = Layers.IndexOf("Terrain") };
        block.Transform.Position = new Vector3(x, 0, z);
        // The box is twice the height and centred on the ground plane, so its top lies at the
        // given height.
        block.AddComponent<BoxCollider>().Size = new Vector3(2, height * 2, 2);
    }

    /// <summary>
    /// Asks the validator directly, without drag or snapping. The size is taken for 8 metre tiles,
    /// to match the default tuning its caller sets.
    /// </summary>
    private static ValidationResult Validate(float x, float z, StructureType[]? collidesWith = null)
    {
        var config = TestBoard.Reader<IConfigDataReader>().GetStructureConfig(BoardBrushing.Kind("Kiosk"))!;
        return Structures.IsValidatePlacement(new StructurePlacementValidatorData(
            new Vector3(x, 0, z), Quaternion.Identity, config.GetSize(8), config, null, collidesWith ?? _buildings));
    }

    private static void AssertAt(float x, float z) => AssertNear(new Vector3(x, 0, z), Structures.BeingPlacedStructurePosition);

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.05f, $"expected {expected}, but it is {actual}");

    /// <summary>
    /// Cancels any drag in progress, so a test can start one after another. The kind is selected
    /// before placement begins, and the first move is made here, so the result can be read at once.
    /// </summary>
    private void BeginDrag(string kind, float x, float z)
    {
        var service = _board.Service<IStructureService>();
        service.CancelCurrentStructurePlacement();
        service.SetSelectedStructureResourceRef(BoardBrushing.Kind(kind), false);
        service.BeginStructurePlacement();
        MoveTo(x, z);
    }

    private void MoveTo(float x, float z) => _board.Service<IStructureService>().MoveBeingPlacedStructure(new Vector3(x, 0, z));
}
