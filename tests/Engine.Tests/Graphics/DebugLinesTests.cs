/*
 * Checks how long debug lines stay in a camera's transparent list, that overlay cameras do not get
 * them, and that a release build shows none.
 */
using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Tests.Graphics;

public sealed class DebugLinesTests
{
    [Theory]
    [InlineData(BuildFlavour.Development, 2, 1, 0)]
    [InlineData(BuildFlavour.Release, 0, 0, 0)]
    public void Lines_last_as_long_as_asked_and_players_never_see_them(BuildFlavour flavour, int atFirst, int then, int atLast)
    {
        using var test = new TestHost(change: services => services with { Flavour = flavour });
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        var overlay = new SceneObject("Overlay").AddComponent<Camera>();
        overlay.RenderKind = CameraKind.Overlay;
        camera.Overlays.Add(overlay);
        DebugLines.Draw(Vector3.Zero, Vector3.UnitX, Color.Red);
        DebugLines.Draw(Vector3.Zero, Vector3.UnitY, Color.Green, 0.1f);

        // The calls run from left to right, so they look at frames 1, 2 and 12: the red line is
        // gone by the second, the green one, asked for 0.1 seconds, by the last.
        Assert.Equal((atFirst, then, atLast), (After(1), After(1), After(10)));

        int After(int frames)
        {
            test.Run(frames);
            Assert.Empty(CameraList.Current.ViewOf(overlay)!.List.Transparent);
            return CameraList.Current.ViewOf(camera)!.List.Transparent.Sum(static drawn => drawn.Item.Count);
        }
    }
}
