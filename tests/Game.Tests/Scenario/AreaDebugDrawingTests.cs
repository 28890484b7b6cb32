/*
 * Counts the rays that flag queries and drawing helpers put on screen, by reading what the
 * camera's view draws after some frames. The symbols must stand before all other code and hold for
 * this file only.
 */
#define DEBUG_DRAW
#define DEBUG_RAYS
#define DEBUG_AREA_FLAGS

using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Vantor.Core.Scenario;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Vantor.Tests.Scenario;

public sealed class AreaDebugDrawingTests : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor body, so the host exists when the camera is
    /// created.
    /// </summary>
    private readonly TestHost _host = new(change: static services => services with { Flavour = BuildFlavour.Development });
    /// <summary>
    /// 21 columns span 20 units from edge to edge, so cell (10, 10) lies at the world's origin.
    /// </summary>
    private readonly AreaData _data = new(21, 21, new Rect(-10, -10, 20, 20));
    private readonly AreaDataReader _reader;
    private readonly Camera _camera;

    public AreaDebugDrawingTests()
    {
        _reader = new AreaDataReader(new AreaTraverser(), _data);
        _camera = new SceneObject("Camera").AddComponent<Camera>();
        _data.SetFlags(10, 10, AreaFlags.Road);
        _data.SetFlags(11, 10, AreaFlags.Road);
    }

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(AreaFlags.Road, true, 0)]
    [InlineData(AreaFlags.Structure, false, 1)]
    public void A_failed_flag_comparison_marks_the_first_wrong_cell(AreaFlags allowed, bool expected, int rays)
    {
        // The rectangle covers both road cells. If Road is not allowed both are wrong, yet one ray
        // is expected, because the comparison stops at the first.
        var area = Quadrilateral.CreateRectangle(Vector3.Zero, Quaternion.Identity, 6, 6);

        Assert.Equal(expected, _reader.FlagsEquals(area, [AreaFlags.Free, allowed]));
        Assert.Equal(rays, RaysAfter(1));
    }

    [Fact]
    public void Cell_marks_last_a_frame_and_boundary_marks_a_second()
    {
        _reader.DrawDebugConditional();
        AreaTraverser.DebugRay(new Cell(1, 1), Color.Green);
        PolygonalSplineArea.DebugDraw(Vector3.UnitZ, Vector3.UnitX);

        // The calls run from left to right and their frames add up, so the counts are taken after
        // 1, 11 and 81 frames.
        Assert.Equal((5, 2, 0), (RaysAfter(1), RaysAfter(10), RaysAfter(70)));
    }

    private int RaysAfter(int frames)
    {
        // At least one frame must run, since the list is read from the rendered view.
        _host.Run(frames);
        return CameraList.Current.ViewOf(_camera)!.List.Transparent.Sum(static drawn => drawn.Item.Count);
    }
}
