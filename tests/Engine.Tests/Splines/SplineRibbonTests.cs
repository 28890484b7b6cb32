/*
 * Follows a `SplineRibbon` through a running host, from an empty line to a drawn road that moves
 * out of view. Edits to the spline take effect when the host runs a frame, so each step edits,
 * runs and then inspects. Results are read from the camera's draw list as well as from the
 * renderer, since a culled road still has its mesh.
 */
using System.Numerics;
using Korvex.Engine.Graphics;
using Korvex.Engine.Splines;

namespace Korvex.Engine.Tests.Splines;

public sealed class SplineRibbonTests : IDisposable
{
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_drawn_road_follows_its_line_with_one_renderer_and_one_rebuild_a_frame()
    {
        var road = new SceneObject("road");
        var line = road.AddComponent<SplineLine>().Spline;
        road.AddComponent<SplineRibbon>().Bands = [new RibbonBand(-4f, 4f, 0.1f, 0f, 1f, 1f)];
        var camera = new SceneObject("camera").AddComponent<Camera>();
        camera.Transform.Position = new Vector3(0f, 60f, 0f);
        camera.Transform.Rotation = Rotations.Euler(90f, 0f, 0f);
        _host.Run();

        // A new stroke has zero length and draws nothing.
        line.Add(Vector3.Zero);
        line.Add(Vector3.Zero);
        _host.Run();
        var renderer = Assert.Single(road.GetComponents<MeshRenderer>());
        Assert.Equal(0, Triangles());

        line[1] = new Vector3(0f, 0f, 20f);
        _host.Run();
        var version = renderer.Mesh!.Version;
        Assert.True(Triangles() > 0);

        // Five edits of 300 in one frame move the end to X = 1500 but may raise the mesh version
        // only once.
        for (var i = 0; i < 5; i++)
            line[1] += Vectors.Right * 300f;
        _host.Run();
        Assert.Equal(version + 1, renderer.Mesh.Version);
        Assert.Equal(1500f, renderer.Bounds.Max.X, 5f);

        // Culled once it has moved out of view.
        line[0] += Vectors.Right * 1500f;
        _host.Run();
        Assert.Equal(0, Triangles());

        // Counts what the camera would draw after culling, three indices to a triangle.
        int Triangles() => CameraList.Current.ViewOf(camera)!.List.Opaque.Sum(item => item.Mesh.Parts[item.Part].Length / 3);
    }
}
