/*
 * Checks when terrain tiles are rebuilt by recording the draw commands instead of drawing them.
 * The constructor puts a Recorder in place of the host's graphics, and Rebuilt runs the host and
 * translates the recorded targets into tile indices. Tests request work through
 * UpdateTerrainSystem directly or through the notification that TerrainController listens to. The
 * remaining tests cover the adapter's check of tile positions and the numbering of meshes.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Entities;
using Korvex.Engine.Graphics;
using Korvex.Testing.Game;
using Korvex.Utilities.Scenario.Terrain;
using Korvex.Vantor.Core.Scenario.Adapters;
using Korvex.Vantor.Core.Scenario.Controllers;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Core.Scenario.Notifications;
using Korvex.Vantor.System.ServiceWrappers;

namespace Korvex.Vantor.Tests.Scenario.Scenery;

/// <summary>Which GPU work is requested; the window tests check its result.</summary>
public sealed class TerrainAdapterTests : IDisposable
{
    private readonly ScenarioStage _stage = new();
    private readonly Recorder _gpu = new();

    public TerrainAdapterTests() => _stage.Test.Host.Graphics = _gpu;

    /// <summary>The indices of the tiles that were rebuilt in one frame.</summary>
    private List<int> Rebuilt
    {
        // Reading this has side effects: it drops older commands and runs the host, so two reads
        // in a row describe two different frames. A Begin command whose target is no tile's height
        // texture would show up as -1.
        get
        {
            _gpu.Commands.Clear();
            _stage.Test.Run();
            var heights = _stage.Terrain.TerrainReferences.Select(static tile => tile.Data!.Textures.Heights).ToList();
            return [.. _gpu.Commands.Where(static c => c.Kind == DrawCommandKind.Begin).Select(c => heights.IndexOf(c.Target!))];
        }
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Requests_wait_for_the_tiles_and_rebuild_each_quadrant_once()
    {
        var system = EntityWorld.Default.System<UpdateTerrainSystem>();
        system.MarkRebuild(Quadrants.BottomLeft);
        // No adapter has supplied tiles yet, so nothing is drawn, but the request must not be
        // lost.
        Assert.Empty(Rebuilt);

        using var adapter = new EcsTerrainAdapter(_stage.Terrain);
        // BottomLeft is now marked a second time, yet the quadrant may appear only once in the
        // next frame.
        system.MarkRebuild(Quadrants.TopRight | Quadrants.BottomLeft);

        Assert.Equal([15, 20], Rebuilt);
        Assert.Equal(new Rect(4 * 257, 2 * 257, 257, 257), _gpu.Commands.Last(static c => c.Viewport is not null).Viewport);
        // A request is used up by the frame that serves it.
        Assert.Empty(Rebuilt);
    }

    [Fact]
    public void The_notification_rebuilds_all_quadrants_until_the_controller_is_disposed()
    {
        var controller = new TerrainController(new EcsTerrainAdapter(_stage.Terrain));
        controller.InitializeController(_stage.Services);
        // The same action is used before and after disposal, so the second call shows that the
        // controller no longer reacts.
        var publish = NotificationBuses.Core.GetPublishAction<UpdateTerrainNotification>();

        publish();
        // Four quadrants give four tiles: 15 and 20 as in the test above, plus 14 and 21 for the
        // other two.
        Assert.Equal([14, 15, 20, 21], Rebuilt);

        controller.Dispose();
        publish();
        Assert.Empty(Rebuilt);
        Assert.Empty(_stage.Test.Log.Errors);
    }

    [Theory]
    [InlineData(-1600, 1600)]
    [InlineData(2400, 1600)]
    [InlineData(0, -1600)]
    public void A_tile_off_the_grid_is_refused(float x, float z)
    {
        // One misplaced tile is enough, and the constructor itself throws, before any rebuild is
        // requested.
        _stage.Terrain.TerrainReferences[0].Transform.Position = new Vector3(x, 0, z);

        Assert.Throws<ArgumentException>(() => new EcsTerrainAdapter(_stage.Terrain));
    }

    [Fact]
    public void A_mesh_keeps_its_id()
    {
        var reader = new TerrainDataReader(new TerrainTransientData());
        Mesh first = new(), second = new();

        // Ids count up from 0 in order of first request, so asking for the first mesh again
        // returns 0 instead of 2.
        Assert.Equal([0, 1, 0], new[] { first, second, first }.Select(reader.GetMeshId));
    }

    private sealed class Recorder : IGraphics
    {
        public List<DrawCommand> Commands { get; } = [];

        public void Render(CameraView view)
        {
        }

        /// <summary>
        /// Commands pile up over several calls until Rebuilt clears them.
        /// </summary>
        public void Execute(DrawCommands commands) => Commands.AddRange(commands.Commands);

        public byte[] ReadPixels(RenderTexture picture) => [];
    }
}
