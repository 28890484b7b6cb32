/*
 * Drags the pointer across a loaded map and town with the left button held, and times one frame
 * per call. Prepare loads terrain, water and town, switches to the build view and presses the
 * button; FrameOfMovement relies on that press still being held.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Korvex.Engine;
using Korvex.Engine.Input;
using Korvex.Testing.Game;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Benchmarks;

/// <summary>
/// One frame of moving the build camera over a full scenario: touch input, ground raycasts, limits and culling. Budget: 4 ms and no
/// allocations.
/// </summary>
[MemoryDiagnoser]
public class CameraBenchmarks
{
    private ScenarioStage _stage = null!;
    private int _frame;

    [Params("Sandbox", "Harbour")]
    public string Map { get; set; } = "";

    [GlobalSetup]
    public void Prepare()
    {
        _stage = new ScenarioStage();
        var map = _stage.Test.Load<MapTerrain>("Map_" + Map)!;
        _stage.Terrain.LoadTerrainData(map.TerrainTiles);
        _stage.Terrain.LoadWater(map.ChallengeWaterTemplate);
        _stage.Test.Run(2);
        var town = Scenes.Load(Map + "_Town", SceneMode.Additive)!;
        _stage.Test.RunUntil(() => town.IsDone);
        _stage.Views.SetViewMode(CameraViewMode.Build, false);
        _stage.Test.Run(60);
        // The pointer is placed before the press, so the drag starts here and not with a jump.
        _stage.Test.Input.Pointer = new Vector2(800, 450);
        _stage.Test.Input.Hold(MouseButton.Left);
        _stage.Test.Run();
    }

    [GlobalCleanup]
    public void End() => _stage.Dispose();

    [Benchmark]
    public Vector3 FrameOfMovement()
    {
        _frame++;
        // The x direction turns every 40 frames and the y direction every 20. Over 80 frames the
        // steps cancel out, so the pointer stays near its start however long the benchmark runs.
        _stage.Test.Input.Pointer += new Vector2(_frame % 80 < 40 ? 7 : -7, _frame % 40 < 20 ? 5 : -5);
        // The fixed step makes the simulated time per frame independent of the machine's speed.
        _stage.Test.Run(1, 1 / 60f);
        return _stage.Pivot.Position;
    }
}
