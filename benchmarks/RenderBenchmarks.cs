/*
 * Measures a frame of a town scene in a test host. BuildTown creates the props, a terrain tile and
 * a camera that looks down on them, then runs some frames in advance. Each Frame turns the objects
 * in _moving, runs the host once and returns the number of opaque entries in the first view. Leave
 * disposes of the host at the end.
 */
using System.Numerics;
using BenchmarkDotNet.Attributes;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Physics;
using Korvex.Engine.Terrain;
using Korvex.Engine.Testing;

namespace Korvex.Benchmarks;

/// <summary>
/// The engine's CPU cost of rendering a frame, without the driver: 5,000 props of 40 kinds, 300 buildings of 20 kinds and a terrain
/// tile in view, with a few objects moving. Budget: 3 ms and no allocations.
/// </summary>
[MemoryDiagnoser]
public class RenderBenchmarks
{
    private readonly List<SceneObject> _moving = [];
    private TestHost _host = null!;

    [GlobalSetup]
    public void BuildTown()
    {
        _host = new TestHost();
        var random = new Random(1);
        var material = new Material(new Shader("Town", ""));
        // With kinds assigned in turn, this makes 125 objects per mesh, and the next call makes
        // 15.
        Place(5000, 40);
        Place(300, 20);
        var tile = new SceneObject("Tile") { Layer = Layers.Terrain };
        tile.AddComponent<TerrainCollider>().Data = new TerrainData(new Vector3(800, 100, 800));
        tile.AddComponent<TerrainRenderer>();
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Far = 3000;
        camera.Transform.SetPositionAndRotation(new Vector3(400, 500, -500), Rotations.Euler(35, 0, 0));
        // Frames run here keep the work of the first ones after building the scene out of the
        // measurement.
        _host.Run(10);

        void Place(int count, int kinds)
        {
            // The triangles are equal, but each kind is a Mesh object of its own, so kinds differ
            // by instance only.
            var meshes = Enumerable.Range(0, kinds).Select(static _ => new Mesh
            {
                Positions = [new(-2, 0, -2), new(0, 6, 0), new(2, 0, 2)],
                Parts = [[0, 1, 2]],
            }).ToArray();
            for (var i = 0; i < count; i++)
            {
                var renderer = new SceneObject("Prop").AddComponent<MeshRenderer>();
                renderer.Material = material;
                renderer.Mesh = meshes[i % kinds];
                renderer.Transform.Position = new Vector3(random.Next(800), 0, random.Next(800));
                // Takes the first ten of each call, so 20 objects move in total.
                if (i < 10) _moving.Add(renderer.Owner);
            }
        }
    }

    [GlobalCleanup]
    public void Leave() => _host.Dispose();

    [Benchmark]
    public int Frame()
    {
        // One more degree in each frame, so these transforms really change and their update is
        // part of the cost.
        foreach (var prop in _moving) prop.Transform.LocalRotation *= Rotations.Euler(0, 1, 0);
        _host.Run();
        return CameraList.Current.Views[0].List.Opaque.Count;
    }
}
