/*
 * Tests the grid that stores flags for cells of the ground. AreaTraverser turns lines, rectangles,
 * circles and outlines into cells, AreaData holds the flags, and the reader and writer combine
 * both for shapes in world space. Reader and writer share one traverser and one grid here, so
 * whatever the writer sets is what the reader sees.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Tests.Scenario;

public sealed class AreaGridTests
{
    /// <summary>
    /// As cells this outline spans 2 to 7 both ways: 36 cells, of which 20 form the edge and 16 lie
    /// inside.
    /// </summary>
    private static readonly List<Vector2> _square = [new(2, 2), new(7, 2), new(7, 7), new(2, 7)];

    private readonly AreaTraverser _traverser = new();
    /// <summary>
    /// The columns are one unit apart, so cell i lies at world coordinate i - 10.
    /// </summary>
    private readonly AreaData _data = new(21, 21, new Rect(-10, -10, 20, 20));
    private readonly AreaDataReader _reader;
    private readonly AreaDataWriter _writer;

    public AreaGridTests() => (_reader, _writer) = (new AreaDataReader(_traverser, _data), new AreaDataWriter(_traverser, _data));

    /// <summary>
    /// The start cell is left out as soon as the line leaves it, so 0.5 to 3.5 gives 1, 2 and 3. A
    /// line that stays within one cell gives that cell, and a line from NaN must end with no cells
    /// at all.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0.5f, 3.5f, 0.5f, "1,0 2,0 3,0")]
    [InlineData(0.5f, 0.5f, 0.7f, 0.2f, "0,0")]
    [InlineData(0.5f, 0.5f, 2.5f, 2.5f, "0,1 1,1 1,2 2,2")] // through corners: along y first
    [InlineData(2.5f, 0.5f, 0.5f, 0.5f, "1,0 0,0")]
    [InlineData(float.NaN, 0, 1, 1, "")]
    public void A_line_is_rasterized_into_cells(float ax, float ay, float bx, float by, string expected)
    {
        var cells = new List<Cell>();
        _traverser.FastVoxelTraversalAlgorithm(cells, new(ax, ay), new(bx, by));

        Assert.Equal(expected, string.Join(' ', cells.Select(static c => $"{c.X},{c.Y}")));
    }

    [Fact]
    public void A_rectangle_that_overhangs_the_grid_is_filled_at_any_angle()
    {
        // A square looks the same after a quarter turn, so 0 to 89 degrees cover all whole angles.
        // Both cells lie less than 6 units from the centre, half the side length, and are
        // therefore inside at any angle. One has a negative coordinate, so cells beyond the grid
        // must not be dropped here.
        for (var yaw = 0; yaw < 90; yaw++)
        {
            var cells = _traverser.GetPointsInRect(Quadrilateral.CreateRectangle(new Vector3(2.3f, 0, 2.6f), Rotations.Euler(0, yaw, 0), 12, 12));

            Assert.Contains(new Cell(2, 2), cells);
            Assert.Contains(new Cell(-2, 2), cells);
        }
    }

    [Fact]
    public void Both_halves_of_a_twisted_piece_of_road_are_filled()
    {
        // The long edges cross at (10.5, 5.5), which leaves one triangle on the left and one on
        // the right. Cell (10, 1) lies below the crossing and belongs to neither.
        var twisted = new Quadrilateral(
            new(0.5f, 0, 0.5f), new(20.5f, 0, 10.5f), new(0.5f, 0, 10.5f), new(20.5f, 0, 0.5f), default, default, default, default, default, default,
            default, default);

        var cells = _traverser.GetPointsInRect(twisted);

        Assert.Contains(new Cell(2, 5), cells);
        Assert.Contains(new Cell(18, 5), cells);
        Assert.DoesNotContain(new Cell(10, 1), cells);
    }

    [Fact]
    public void A_rotated_rectangle_is_filled_exactly()
    {
        // Turned by 45 degrees, the square reaches 8 / √2, about 5.66, from its centre when
        // measured as |x| + |y|. The corners of a cell lie up to 1 further in or out: at distance
        // 4 a cell ends at 5 and is wholly inside, at 8 it begins at 7 and is wholly outside.
        // Distances 5 to 7 are left open.
        var shape = Quadrilateral.CreateRectangle(new Vector3(10.5f, 0, 10.5f), Rotations.Euler(0, 45, 0), 8, 8);
        var cells = _traverser.GetPointsInRect(shape);

        for (var x = 0; x < 21; x++)
        {
            for (var y = 0; y < 21; y++)
            {
                var distance = MathF.Abs(x - 10) + MathF.Abs(y - 10);
                if (distance <= 4) Assert.Contains(new Cell(x, y), cells);
                if (distance > 7) Assert.DoesNotContain(new Cell(x, y), cells);
            }
        }

        // The same set object comes back for the same shape, so a caller that changes it changes
        // what others receive.
        Assert.Same(cells, _traverser.GetPointsInRect(shape));
    }

    [Fact]
    public void A_circle_has_cells_round_its_centre()
    {
        // The expected subset comes first in Superset. Cell (12, 10) is 2 away and beyond the
        // radius of 1.5.
        var cells = _traverser.GetPointsInsideRadius(new(10, 10), 1.5f);
        Assert.Superset(new HashSet<Cell> { new(10, 10), new(11, 10), new(9, 10) }, cells);
        Assert.DoesNotContain(new Cell(12, 10), cells);
        // A radius of zero or less gives nothing, not even the centre cell.
        Assert.Empty(_traverser.GetPointsInsideRadius(new(10, 10), 0));
        Assert.Empty(_traverser.GetPointsInsideRadius(new(10, 10), -1));
    }

    [Theory]
    [InlineData(0, 100)]                // no outline: everything is outside
    [InlineData(1, 100 - 16)]           // the outline itself counts as outside
    [InlineData(2, 100 - 16 + 4)]       // and so does a hole
    public void Cells_beyond_the_outlines_are_outside(int outlines, int expected)
    {
        List<List<Vector2>> polygons = [_square, [new(4, 4), new(5, 4), new(5, 5), new(4, 5)]];

        // A cell may be listed more than once, hence Distinct. With the hole, its four cells from
        // 4 to 5 are added to the 84 outside the square.
        Assert.Equal(expected, _traverser.GetPointsOutsideOfPolygonalArea(polygons[..outlines], 10, 10).Distinct().Count());
    }

    [Fact]
    public void The_edge_of_a_very_large_area_does_not_leak()
    {
        // A single gap in this long edge would let the outside spread to cell (1200, 5) in the
        // middle.
        List<Vector2> huge = [new(1, 1), new(2398, 1), new(2398, 8), new(1, 8)];

        var outside = _traverser.GetPointsOutsideOfPolygonalArea([huge], 2400, 10);

        Assert.DoesNotContain(new Cell(1200, 5), outside);
        Assert.Contains(new Cell(0, 5), outside);
    }

    [Fact]
    public void Columns_reach_from_edge_to_edge()
    {
        // Five columns over 10 units are 10 / (5 - 1) = 2.5 apart, so the first and the last lie
        // exactly on the edges.
        var data = new AreaData(5, 5, new Rect(100, 0, 10, 10));

        // With a cell size of 1 the fraction is dropped: 100.9 gives 100 columns.
        var odd = AreaData.Over(new Rect(0, 0, 100.9f, 50.2f), 1);
        Assert.Equal((100, 50), (odd.Width, odd.Height));
        Assert.Equal([100f, 102.5f, 105f, 107.5f, 110f], Enumerable.Range(0, 5).Select(i => data.ToWorldCoordinateSpace(i, 0, 0).X));
    }

    [Fact]
    public void Flags_are_bits_and_the_world_beyond_is_out_of_bounds()
    {
        // SetFlags adds to what is there and RemoveFlags takes away only the given bits, so Road
        // is left.
        _data.SetFlags(3, 4, AreaFlags.Structure);
        _data.SetFlags(3, 4, AreaFlags.Structure | AreaFlags.Road);
        _data.RemoveFlags(3, 4, AreaFlags.Structure);
        Assert.Equal(AreaFlags.Road, _data.GetFlags(3, 4));

        // Writing outside the grid is ignored, and reading there gives OutOfBounds instead of
        // throwing.
        _data.SetFlags(-1, 4, AreaFlags.Road);
        Assert.Equal(AreaFlags.OutOfBounds, _data.GetFlags(-1, 4));

        _data.SetFlags(3, 4, AreaFlags.NatureProp);
        // True only if the argument covers all flags of the cell. The cell has Road and
        // NatureProp, so Road alone is not enough.
        Assert.True(_data.SharesDisabledFlagsWith(3, 4, AreaFlags.Road | AreaFlags.NatureProp | AreaFlags.Structure));
        Assert.False(_data.SharesDisabledFlagsWith(3, 4, AreaFlags.Road));
        // HasFlags accepts Free even for an occupied cell, while HasAnySameFlagSet matches it to
        // an empty one.
        Assert.True(_data.HasFlagsLocalCoordinates(3, 4, AreaFlags.Free));
        Assert.True(_data.HasAnySameFlagSet(0, 0, AreaFlags.Free));
        Assert.False(_data.HasAnySameFlagSet(0, 0, AreaFlags.Road));
    }

    [Fact]
    public void Cells_changed_by_a_circle_can_be_cleared_by_their_positions()
    {
        _writer.SetFlags(new Vector3(1, 0, 0), 2, AreaFlags.NatureProp, ignoreAlreadySet: true);
        // The circles overlap, and only cells that did not yet have the flag are returned.
        // Repeating the call therefore returns nothing.
        List<Vector3> second = [.. _writer.SetFlags(new Vector3(2, 0, 0), 2, AreaFlags.NatureProp, ignoreAlreadySet: true)];
        Assert.Empty(_writer.SetFlags(new Vector3(2, 0, 0), 2, AreaFlags.NatureProp, ignoreAlreadySet: true));
        Assert.NotEmpty(second);

        _writer.RemoveFlags(second, AreaFlags.NatureProp);

        // This place belongs to the first circle, so clearing the second list must leave its flag
        // alone. Setting the circle again then changes exactly as many cells as were cleared.
        Assert.True(_reader.FlagsEquals(new Vector3(0.5f, 0, 0.5f), AreaFlags.NatureProp));
        Assert.Equal(second.Count, _writer.SetFlags(new Vector3(2, 0, 0), 2, AreaFlags.NatureProp, ignoreAlreadySet: true).Count);
    }

    [Fact]
    public void Shape_queries_test_the_flags_of_covered_cells()
    {
        // The road spans -2 to 2 on X. A size of 8 reaches free cells as well, Rectangle(3, 4)
        // overlaps the road from 1 on, and Rectangle(7, 2) begins at 6 and misses it.
        var road = Rectangle(0, 4);
        _writer.SetFlags(road, AreaFlags.Road);

        Assert.True(_reader.FlagsEquals(road, AreaFlags.Road));
        Assert.True(_reader.HasFlags(road, AreaFlags.Road));
        Assert.False(_reader.FlagsEquals(Rectangle(0, 8), AreaFlags.Road));
        Assert.True(_reader.FlagsEquals(Rectangle(0, 8), [AreaFlags.Road, AreaFlags.Free]));
        Assert.True(_reader.AnySameFlagSet(Rectangle(3, 4), AreaFlags.Road, false));
        Assert.False(_reader.AnySameFlagSet(Rectangle(7, 2), AreaFlags.Road, false));
        // The second argument takes cells out of the query. Excluding the road itself leaves
        // nothing to find, while excluding two places beside it changes nothing.
        Assert.False(_reader.AnySameFlagsSet(road, road, AreaFlags.Road, false));
        Assert.True(_reader.AnySameFlagsSet(road, [Rectangle(7, 2), Rectangle(-7, 2)], AreaFlags.Road, false));
        Assert.True(_reader.AnySameFlagSet(new Vector3(8, 0, 8), AreaFlags.Road, includeFreeFlagAsSet: true));
        Assert.True(_reader.AnyFlagSet(new Vector3(100, 0, 0), 3, AreaFlags.OutOfBounds, false));
        // A circle centred on the last column is not out of bounds, although it reaches 3 units
        // past the edge.
        Assert.False(_reader.AnyFlagSet(new Vector3(10, 0, 0), 3, AreaFlags.OutOfBounds, false));
        Assert.False(_reader.AnyFlagSet(Vector3.Zero, 0, AreaFlags.Road, false));
    }

    private static Quadrilateral Rectangle(float x, float size) =>
        Quadrilateral.CreateRectangle(new Vector3(x, 0, 0), Quaternion.Identity, size, size);
}
