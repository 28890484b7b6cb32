/*
 * Checks the two cameras that picture a design: the one behind the still diorama view, and the one
 * that DesignScreenshot.Take aims before a submission. The first test follows the diorama camera's
 * render target through a window change and the way back to the menu. The others put buildings on
 * the board, take a screenshot and project world points into the picture to see what it contains.
 * The screenshot camera keeps its aim after Take, so these projections describe the last picture
 * taken.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Landscape;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Vantor.Core.Cameras.Data;
using Korvex.Vantor.Core.Cameras.Services;
using Korvex.Vantor.Core.PlacementSources.Data;
using Korvex.Vantor.Core.Submissions;
using Korvex.Vantor.Global.ViewReference;

namespace Korvex.Vantor.EndToEnd.Submissions;

/// <summary>The still picture of the diorama view and the picture that is submitted.</summary>
public sealed class DioramaPictureTests : SubmittingPlayer
{
    private static IViewReferenceContainer Views => GlobalServices.Require<IViewReferenceContainer>();

    [Fact]
    public void The_preview_stops_after_two_frames_follows_the_window_and_is_released_with_the_area()
    {
        var camera = Views.DioramaCamera!;
        // Both targets are kept in variables because their destruction is checked after the area,
        // and with it the view, is gone.
        var screenshot = Views.ScreenshotCamera!.Target!;
        Board.Service<ICameraService>().SetViewMode(CameraViewMode.Diorama, isChangeSmooth: false);
        Host.Run();
        Assert.True(camera.IsActiveAndEnabled);
        Host.Run(2);
        // The camera switches itself off once the still picture is drawn.
        Assert.False(camera.Enabled);
        Assert.Equal(26, camera.FieldOfView);
        var first = camera.Target!;

        EngineHost.Current.Services.Device.ScreenSize = new Vector2(900, 900);
        Host.Run();
        var second = camera.Target!;
        Assert.True(camera.Enabled);
        Assert.True(first.IsDestroyed);
        Assert.Equal((900, 900), (second.Width, second.Height));
        // 34.22 is 2 * atan(4/3 * tan(13°)): in a square window the angle grows until the picture
        // is as wide as a 4:3 one at 26 degrees.
        Assert.Equal(34.22f, camera.FieldOfView, 0.01f);

        Press("Content/Back");
        Board.Game.WaitForMenu();
        Assert.True(second.IsDestroyed);
        Assert.True(screenshot.IsDestroyed);
    }

    [Fact]
    public void The_screenshot_is_centred_on_the_design_and_shows_all_of_it()
    {
        var camera = Views.ScreenshotCamera!;
        // A low level is set first, so that the last assertion can tell whether taking the picture
        // leaves the player's setting as it was.
        Quality.Set(Quality.Low);
        Board.Put("Cottage", 30, -20);
        DesignScreenshot.Take(Views);
        var single = camera.WorldToScreen(new Vector3(30, 2, -20));
        Assert.InRange(Vector2.Distance(new Vector2(single.X, single.Y), camera.TargetSize / 2), 0, 130);

        Board.Put("Church", -70, 40);
        DesignScreenshot.Take(Views);

        var (left, right) = (camera.WorldToScreen(new Vector3(-70, 20, 40)), camera.WorldToScreen(new Vector3(30, 0, -20)));
        Assert.All([left, right], point => Assert.True(Rect.FromMinMax(Vector2.Zero, camera.TargetSize).Contains(new Vector2(point.X, point.Y))));
        // The two buildings must lie more than half the picture apart in one direction, so a
        // camera that simply moves far away does not pass.
        Assert.True(right.X - left.X > camera.TargetSize.X / 2 || left.Y - right.Y > camera.TargetSize.Y / 2);
        Assert.Equal(Quality.Low, Quality.Level);
    }

    [Fact]
    public void The_screenshot_does_not_cut_the_corner_of_the_board_that_is_nearest_to_it()
    {
        var camera = Views.ScreenshotCamera!;
        var corner = Find.First<LandModel>()!.FindNearestCorner(Views.DioramaCamera!.Transform.Position);
        var seen = new List<bool>();
        Board.Put("Cottage", -40, -50);
        for (var x = 0; x <= 60; x += 10)
        {
            Board.Put("Cottage", x, -50);
            DesignScreenshot.Take(Views);
            // Single demands that all points of the corner agree: a corner that is partly inside
            // the picture fails here.
            seen.Add(Assert.Single(corner.Select(IsInView).Distinct()));
        }

        // Distinct keeps the order of first appearance, so the corner has to be outside at first
        // and inside after more cottages were added.
        Assert.Equal([false, true], seen.Distinct());

        bool IsInView(Vector3 point)
        {
            var pixel = camera.WorldToScreen(point);
            return Rect.FromMinMax(Vector2.Zero, camera.TargetSize).Contains(new Vector2(pixel.X, pixel.Y));
        }
    }

    [Fact]
    public void The_screenshot_cuts_no_house_of_the_challenge_in_half()
    {
        var camera = Views.ScreenshotCamera!;
        Board.Put("Cottage", 0, 0);
        DesignScreenshot.Take(Views);
        // Finds the first whole metre along the x axis that the picture of the lone cottage no
        // longer shows. A house put there stands across the picture's edge.
        var edge = Enumerable.Range(0, 200).First(x => !IsInView(x));
        Board.Put("Cottage", edge, 0, layer: PlacementSource.ChallengeSpace);
        Board.Put("Church", 150, 0, layer: PlacementSource.ChallengeSpace);

        DesignScreenshot.Take(Views);

        // Both sides of the house on the edge are now visible, while x = 140, just before the
        // church, is not: the view grows for a house it would cut, not for those farther out.
        Assert.True(IsInView(edge - 6) && IsInView(edge + 6));
        Assert.False(IsInView(140));

        bool IsInView(float x)
        {
            var pixel = camera.WorldToScreen(new Vector3(x, 0, 0));
            return Rect.FromMinMax(Vector2.Zero, camera.TargetSize).Contains(new Vector2(pixel.X, pixel.Y));
        }
    }
}
