/*
 * Looks for contradictions in a town by working out afresh what the game keeps up to date step by
 * step: fixed roads, stock, area grid and saved text. Faults samples the roads, runs the checks
 * and joins their messages, while ReloadFaults first sends the design through a restart. The
 * checks describe what they find instead of throwing, so one call can show several problems. The
 * instance holds the fixed roads' first course and a cache of plant radii; everything else is read
 * from the board at each call.
 */
using System.Numerics;
using System.Reflection;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.Brushing.NatureBrush.Config;
using Korvex.Vantor.Core.Brushing.NatureBrush.Data;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Roads.Data;
using Korvex.Vantor.Core.Scenario.Config;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Scenario.Services;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Snapping.Config;
using Korvex.Vantor.Data;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.System.Persistence;
using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.Serialization;
using Nimbral.Common.Balancing.Model;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Testing.Game;

/// <summary>
/// The invariants that must hold for any design between two gestures. Create it before building, as it records the fixed roads.
/// </summary>
public sealed class TownInvariants(TestBoard board)
{
    private const RoadGraphViewType Built = RoadGraphViewType.Default;
    private const float RoundingSlack = 0.05f;

    /// <summary>A plant may stand this far inside a road's width, which is on the edge of the pavement.</summary>
    private const float KerbTolerance = 0.5f;

    /// <summary>A cut or a merge rebuilds a curve from other points, which moves it slightly.</summary>
    private const float CourseTolerance = 0.25f;

    /// <summary>
    /// Filled when the object is constructed and not updated afterwards, so FixedRoadFaults
    /// measures against the roads of that moment, also after a reload.
    /// </summary>
    private readonly List<CentreLine> _fixedRoads = [.. board.Segments.Where(IsFixed).Select(CentreLine.Of)];
    /// <summary>
    /// Radius by config id, filled by RadiusOf, so that each plant config is loaded once however
    /// many plants use it.
    /// </summary>
    private readonly Dictionary<string, float> _propRadii = [];

    private static IStructuresDataReader Structures => TestBoard.Reader<IStructuresDataReader>();

    /// <summary>Snapped structures are validated this much smaller on each side.</summary>
    private static float SnapTolerance => BoardBrushing.Config<StructureSnappingGlobalConfig>().ReducedValidationStructureSize / 2f + RoundingSlack;

    /// <summary>The text that a save would write now.</summary>
    public static string Design(TestBoard board)
    {
        // Reaches the cache through a private field by its name. Renaming that field in the
        // service still compiles but makes this method fail when it runs.
        var cache = typeof(ChallengeSaveGameService).GetField("_runtimeDataCache", BindingFlags.Instance | BindingFlags.NonPublic)!;
        return ((RuntimeDataCache)cache.GetValue(board.Service<IChallengeSaveGameService>())!).SerializeModelToString<CoreDataModel>();
    }

    /// <summary>
    /// Describes every broken invariant; empty when the town is consistent. Road cells need one frame after an edit.
    /// </summary>
    public List<string> Faults()
    {
        // Sampled anew on each call, since edits change the roads, and then shared by the four
        // checks that take the list.
        List<CentreLine> roads = [.. board.Segments.Select(CentreLine.Of)];
        return
        [
            .. board.Errors, .. board.NetworkFaults(), .. Leftovers(), .. FixedRoadFaults(roads), .. Crossings(roads), .. Overlaps(roads),
            .. InventoryFaults(), .. FlagFaults(), .. UnmarkedGround(roads), .. SaveFaults(),
        ];
    }

    /// <summary>Saves, restarts the game and describes what the design has lost or gained.</summary>
    public List<string> ReloadFaults()
    {
        // The text has to be taken before the reload replaces the state. Both texts go through the
        // same replacement, so a structure that only changes between purchased and not owned makes
        // no difference.
        var before = WithoutOwnership(Design(board));
        board.Reload();
        return [.. Difference("A restart", before, WithoutOwnership(Design(board))), .. Faults()];

        // Loading assigns the owned copies to the newest structures.
        static string WithoutOwnership(string design) => design.Replace(
            $"\"StructureType\":{(int)StructureType.NotOwnedStructure}", $"\"StructureType\":{(int)StructureType.PurchasedStructure}");
    }

    private static bool IsFixed(SegmentId road) => road.PlacementSource != PlacementSource.UserSpace;

    private static string Describe(StructureData structure) => $"{structure.ResourceRef.Get().Name} {structure.Id.Index} at {structure.Position.ToXz()}";

    private static string Describe(CentreLine road) => $"{road.Id} from {road.Samples[0]} to {road.Samples[^1]}";

    private static IEnumerable<string> Difference(string cause, string before, string after)
    {
        if (before == after) yield break;

        // Begins up to 120 characters before the first difference to show its surroundings. With
        // 500 equal characters the excerpts run from 380 to 580. The start never exceeds the
        // common prefix, so it lies within both texts.
        var start = Math.Max(0, before.AsSpan().CommonPrefixLength(after) - 120);
        yield return $"{cause} changed the design from ...{Excerpt(before)} to ...{Excerpt(after)}";

        string Excerpt(string text) => text.Substring(start, Math.Min(200, text.Length - start));
    }

    private static IEnumerable<string> InventoryFaults()
    {
        var inventory = TestBoard.Reader<IInventoryDataReader>();
        // Every owned copy is either at hand or placed: with 5 owned and 2 placed, 3 must be at
        // hand. A kind that is not placed counts as 0.
        var placed = Structures.GetPlacedStructureAmounts(Structures);
        foreach (var resource in Balancing.GetAll<StructureResource>())
        {
            var kind = ResourceRef<StructureResource>.Of(resource);
            inventory.TryGetItemCount(kind, out var owned);
            var atHand = inventory.GetLocalItemCount(kind);
            if (atHand < 0 || atHand + placed.GetValueOrDefault(kind) != owned)
                yield return $"Of {owned} {resource.Name}, {atHand} are at hand and {placed.GetValueOrDefault(kind)} placed";
        }
    }

    private static IEnumerable<string> Overlaps(List<CentreLine> roads)
    {
        // Shrinking by this tolerance lets neighbours that are snapped edge to edge pass, although
        // rounding may push them slightly into each other.
        var tolerance = SnapTolerance;
        var structures = Structures.GetAllStructuresData();
        var plots = structures.ConvertAll(Plot.Of);
        for (var i = 0; i < plots.Count; i++)
        {
            var core = plots[i].Shrink(tolerance);
            foreach (var road in roads)
            {
                // The road may reach into the shrunk plot by the course tolerance. An intrusion of
                // 0.40 m is therefore reported as 0.15 m too far.
                var excess = road.Intrusion(core) - CourseTolerance;
                if (excess > 0) yield return $"{Describe(structures[i])} stands {excess:F2} m too far on {Describe(road)}";
            }

            // Looks only at earlier structures, so each pair is judged once and no structure is
            // compared with itself.
            for (var j = 0; j < i; j++)
            {
                // Fence pieces are half as long as their tile, so their tiles overlap each other and the edges of plots.
                var otherCore = plots[j].Shrink(tolerance);
                // Two brushed pieces are never reported. A brushed piece and another structure
                // must overlap with both cores, while two ordinary structures must each reach with
                // their core into the other's full plot. For plots 2 m wide, side by side, and a
                // tolerance of 0.1, the limits are centres 1.8 m and 1.9 m apart.
                var overlaps = IsBrushed(structures[i]) || IsBrushed(structures[j])
                    ? IsBrushed(structures[i]) != IsBrushed(structures[j]) && core.Overlaps(otherCore)
                    : core.Overlaps(plots[j]) && otherCore.Overlaps(plots[i]);
                if (overlaps) yield return $"{Describe(structures[i])} overlaps {Describe(structures[j])}";
            }

            // A distance of zero means that the plant's position is inside the core; its radius is
            // not considered.
            foreach (var prop in BoardBrushing.Props.Where(prop => core.DistanceTo(prop.Position.ToXz()) == 0))
                yield return $"A plant at {prop.Position.ToXz()} grows in {Describe(structures[i])}";
        }

        foreach (var prop in BoardBrushing.Props)
        {
            // A plot without size stands for a point, so Intrusion gives how far the plant is
            // inside the road's edge. The direction has no effect at size zero, but must be given.
            var trunk = new Plot(prop.Position.ToXz(), Vector2.UnitY, Vector2.Zero);
            foreach (var road in roads.Where(road => road.Intrusion(trunk) > KerbTolerance + RoundingSlack))
                yield return $"A plant at {trunk.Centre} grows {road.Intrusion(trunk):F2} m inside {Describe(road)}";
        }

        static bool IsBrushed(StructureData structure) => structure.StructureType == StructureType.BrushedStructure;
    }

    private IEnumerable<string> Leftovers()
    {
        // Between two gestures nothing provisional may remain. Each line tests one such trace:
        // preview roads, a held structure, tints on structures or plants, and the brush's disc.
        if (board.Roads.HasSegments(RoadGraphViewType.Preview)) yield return "A preview road is left";
        if (Structures.BeingPlacedStructureSelected) yield return "A structure is still in the hand";
        if (Structures.GetInvalidStructures().Count > 0) yield return "A structure is still tinted";
        if (TestBoard.Reader<NatureBrushDataReader>().GetInvalidNatureProps().Any()) yield return "A plant is still tinted";
        if (BoardBrushing.VisibleDisc() is { } disc) yield return $"{disc.Name} is still showing";
    }

    /// <summary>On the curves themselves; the game and <see cref="TestBoard.NetworkFaults"/> search on the chords between the points.</summary>
    private IEnumerable<string> Crossings(List<CentreLine> roads)
    {
        const float touching = 0.5f;
        const float junctionRadius = 3f;
        var nodes = board.Nodes.Select(static node => node.WorldPosition.ToXz()).ToList();
        // Sorted by x so that the inner loop can stop early: once x alone differs by 0.5 m, no
        // later sample can be close enough. This avoids comparing every sample with every other.
        var samples = roads.SelectMany(static road => road.Samples.Select(position => (Road: road, Position: position)))
            .OrderBy(static sample => sample.Position.X).ToList();
        for (var i = 0; i < samples.Count; i++)
        {
            var (road, position) = samples[i];
            for (var j = i + 1; j < samples.Count && samples[j].Position.X - position.X < touching; j++)
            {
                if (samples[j].Road.Id == road.Id || Vector2.Distance(position, samples[j].Position) >= touching) continue;
                // Roads properly come together at a node, so close samples within 3 m of one are
                // no crossing.
                if (nodes.Exists(node => Vector2.Distance(node, position) < junctionRadius)) continue;

                // Ends at the first find, because a single crossing usually brings several pairs
                // of samples close together and would be reported again for each.
                return [$"{Describe(road)} and {Describe(samples[j].Road)} cross at {position} without a junction"];
            }
        }

        return [];
    }

    private IEnumerable<string> FixedRoadFaults(List<CentreLine> roads)
    {
        var current = roads.FindAll(static road => IsFixed(road.Id));
        // Both directions are needed. From old to new finds a stretch that was moved or removed,
        // and from new to old finds one that was added: an extended road still covers its old
        // samples, so only the second direction notices it. Courses are compared instead of ids,
        // so cutting a fixed road in two is no fault.
        var deviation = MathF.Max(Deviation(_fixedRoads, current), Deviation(current, _fixedRoads));
        if (deviation > CourseTolerance) yield return $"A fixed road has moved by {deviation:F2} m";

        // Takes the sample that is farthest from its nearest road. If no road is left to compare
        // with, the result is the largest float and is reported; if there are no samples to begin
        // with, it is 0.
        static float Deviation(List<CentreLine> from, List<CentreLine> to) => from.SelectMany(static road => road.Samples)
            .Select(sample => to.Select(road => road.DistanceTo(sample)).DefaultIfEmpty(float.MaxValue).Min()).DefaultIfEmpty().Max();
    }

    /// <summary>Compares the game's grid with an empty one on which everything is marked once.</summary>
    private IEnumerable<string> FlagFaults()
    {
        var extents = TestBoard.Reader<AreaBoundsAdapter>().GetExtends(AreaBoundsType.BuildableArea);
        // Has the extents of the buildable area and the configured resolution, so that cell (x, z)
        // means the same place here as in the game's grid.
        var expected = AreaData.Over(extents, BoardBrushing.Config<AreaFlagsGlobalConfig>().AreaFlagsMapResolution);
        var traverser = new AreaTraverser();
        // The game's own marking code runs on the new grid. A mismatch therefore comes from the
        // sequence of edits, such as a removal that left flags behind, and not from a second way
        // of drawing shapes.
        var area = new AreaService(new AreaDataReader(traverser, expected), new AreaDataWriter(traverser, expected), boundsCheckActive: true);
        area.InjectDependency(Structures);
        foreach (var structure in Structures.GetAllStructuresData()) area.AddStructure(structure.Id);
        foreach (var prop in BoardBrushing.Props) area.SetFlags(prop.Position, RadiusOf(prop), AreaFlags.NatureProp);
        foreach (var road in board.Segments)
        {
            // A road without an area gives null and marks nothing.
            foreach (var quad in area.GetRoadArea(board.Roads.GetSegment(road, Built), Built, 0) ?? []) area.SetFlags(quad, AreaFlags.Road);
        }

        foreach (var node in board.Nodes)
        {
            // Road strips alone do not cover the junctions. Nodes that have an area circle add it
            // here.
            if (board.Roads.TryGetAreaCircle(node.Id, out var circle)) area.SetFlags(circle.Centre, circle.Radius, AreaFlags.Road);
        }

        var grid = (AreaDataReader)TestBoard.Reader<IAreaDataReader>();
        var wrong = new List<(int X, int Z)>();
        for (var z = 0; z < expected.Height; z++)
        {
            for (var x = 0; x < expected.Width; x++)
                if (!grid.FlagsEquals(x, z, expected.GetFlags(x, z))) wrong.Add((x, z));
        }

        // Only the first wrong cell is described, with the number of all, since one misplaced
        // shape can spoil many cells.
        if (wrong is not [var first, ..]) yield break;

        // The grid is asked only whether a cell equals given flags, so the value for the message
        // is found by trying combinations upwards from 0.
        var actual = Enumerable.Range(0, byte.MaxValue).Select(static bits => (AreaFlags)bits).First(flags => grid.FlagsEquals(first.X, first.Z, flags));
        yield return $"{wrong.Count} cells have wrong flags; at {expected.ToWorldCoordinateSpace(first.X, 0, first.Z).ToXz()} " +
                     $"{actual} should be {expected.GetFlags(first.X, first.Z)}";
    }

    /// <summary>The comparison of grids cannot see a shape that is rasterized wrongly in both.</summary>
    private IEnumerable<string> UnmarkedGround(List<CentreLine> roads)
    {
        var bounds = TestBoard.Reader<AreaBoundsAdapter>();
        foreach (var road in roads)
        {
            // Take(1) limits the report to the first bare sample of each road.
            foreach (var sample in road.Samples.Where(sample => Lacks(sample, AreaFlags.Road)).Take(1))
                yield return $"{Describe(road)} has no road cell at {sample}";
        }

        foreach (var structure in Structures.GetAllStructuresData())
        {
            // Tests just the cell under the structure's centre, for the flag that belongs to its
            // type.
            if (Lacks(structure.Position.ToXz(), structure.StructureType.GetAreaFlags())) yield return $"{Describe(structure)} is not in the grid";
        }

        // Ground outside the buildable area is exempt, as a missing flag there is no fault.
        bool Lacks(Vector2 position, AreaFlags flag) => !board.HasFlag(position, flag) && bounds.IsInBounds2D(position, AreaBoundsType.BuildableArea);
    }

    private float RadiusOf(NaturePropData prop)
    {
        var key = prop.UniqueConfigId!;
        if (!_propRadii.TryGetValue(key, out var radius)) _propRadii[key] = radius = board.Host.Load<NaturePropConfig>(key)!.SizeRadius;
        return radius;
    }

    private IEnumerable<string> SaveFaults()
    {
        var design = Design(board);
        // Searches the whole text, so a broken number is found in any part of the model without
        // knowing its fields.
        if (design.Contains("NaN", StringComparison.Ordinal) || design.Contains("Infinity", StringComparison.Ordinal))
            yield return "The design contains a number that is not finite";

        foreach (var road in board.Segments)
        {
            // The strip's length is asked from the road graph, because the search through the
            // saved text does not look at it.
            if (!float.IsFinite(board.Roads.GetLength(road, Built))) yield return $"The strip of {road} is not finite";
        }

        // Text to model and back must give the same text. A value that is written but not read
        // again shows up here without a restart.
        var copy = SerializationUtils.SerializeToString(SerializationUtils.DeserializeFromString<CoreDataModel>(design));
        foreach (var difference in Difference("Reading and writing", design, copy)) yield return difference;
    }
}
