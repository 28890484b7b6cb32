/*
 * Plays the scenario as a user does: changing between the diorama and the build view, moving the
 * camera, leaving the area and coming back. The test framework creates a new instance for each
 * test, so each has its own game, which Dispose ends. Creating the game does not start it, and
 * tests use that gap to choose a challenge, an area or other graphics. After a change of view
 * Settle lets the transition pass before cameras or controls are read. ServiceSeeker gives access
 * to the area service, and SlowGraphics holds back the first picture.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;
using Korvex.Landscape;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Core.Scenario.Data;
using Korvex.Vantor.Startup;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Controllers;
using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Vantor.EndToEnd.Scenario;

public sealed class ScenarioTests : IDisposable
{
    private readonly PlayedGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_player_navigates_the_scenario()
    {
        _game.Start();
        Assert.True(_game.Ui.IsVisible("Scenario_DioramaView/Preview"));

        _game.Ui.Press("Content/Build");
        Settle();
        var camera = Camera.Main!;
        Assert.Equal("BuildCamera", camera.Name);
        Assert.True(_game.Ui.IsVisible("Tools"));

        var before = camera.Transform.Position;
        Drag(MouseButton.Left, new Vector2(-300, 0));
        // The lower bound shows that the drag moved the camera, the upper one that it did not
        // throw it far off.
        Assert.InRange(Vector3.Distance(before, camera.Transform.Position), 10, 200);
        var forward = camera.Transform.Forward;
        Drag(MouseButton.Right, new Vector2(200, 0));
        // The height is taken out of both directions, so only the turn around the vertical axis
        // counts and a change of tilt has no effect.
        Assert.InRange(Vectors.Angle(forward with { Y = 0 }, camera.Transform.Forward with { Y = 0 }), 20, 120);
        // Read after both drags, so that the comparison below shows the effect of scrolling alone:
        // the camera must come down and look less steeply.
        var (height, tilt) = (camera.Transform.Position.Y, camera.Transform.Euler.X);
        _game.Host.Input.Scroll(4);
        _game.Host.Run(60);
        Assert.True(camera.Transform.Position.Y < height);
        Assert.True(camera.Transform.Euler.X < tilt);

        _game.Ui.Press("Content/View");
        Settle();
        Assert.True(_game.Ui.IsVisible("Scenario_DioramaView/Preview"));
        Assert.True(_game.Ui.IsVisible("Content/Build"));
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void The_scenario_opens_when_its_first_picture_is_drawn()
    {
        var graphics = new SlowGraphics();
        // Replaced before any frame has run, so that the first picture is already asked of the
        // slow graphics.
        _game.Host.Host.Graphics = graphics;
        _game.Host.RunUntil(() => _game.Host.Log.Lines.Any(static line => line.Text.Contains("Finished loading context for Core")));
        // Loading is complete by now, so these frames show that the unfinished picture alone keeps
        // the scenario from opening.
        _game.Host.Run(60);
        Assert.False(PlayedGame.IsReady<ScenarioState>());

        graphics.IsDrawingFirstPicture = false;
        _game.Host.RunUntil(PlayedGame.IsReady<ScenarioState>);
    }

    [Fact]
    public void A_press_on_a_button_never_moves_the_camera()
    {
        _game.Start();
        _game.Ui.Press("Content/Build");
        Settle();
        var before = Camera.Main!.Transform.Position;

        // The press begins on the button and the pointer then leaves it while held, so the camera
        // has to ignore the whole gesture and not just its first frame.
        _game.Ui.Drag("Content/Back", new Vector2(500, -400), 0.5f);
        _game.Host.Run(10);

        Assert.Equal(before, Camera.Main.Transform.Position);
    }

    [Fact]
    public void Unimplemented_buttons_are_disabled()
    {
        _game.Start();
        _game.Ui.Press("Content/Build");
        Settle();

        // Climbs from the shelf to the topmost parent, so that the search covers the whole tree
        // and not only the shelf.
        var root = Find.Named("Shelf")!;
        while (root.Parent is { } parent) root = parent;
        var buttons = root.GetComponentsInChildren<AnimatedButton>().Where(static b => b.Interactable);
        var toggles = root.GetComponentsInChildren<AnimatedToggle>().Where(static t => t.Interactable);
        // A check of all toggles would also pass on an empty list, so this first makes sure that
        // enabled ones were found.
        Assert.Contains(toggles, static toggle => toggle.Owner.Name == "View");
        Assert.All(buttons, static button => Assert.NotEmpty(button.OnClick.Calls));
        // A toggle may act through either of its two events, so a listener on one of them is
        // enough.
        Assert.All(toggles, static toggle => Assert.NotEmpty(toggle.OnClick.Calls.Concat(toggle.OnValueChanged.Calls)));
    }

    [Fact]
    public void Leaving_an_area_cleans_up_everything_and_it_can_be_entered_again()
    {
        _game.Start();
        // Shows that the reader exists while the area is loaded. Without this, its absence after
        // leaving would prove nothing.
        Assert.NotNull(DataReaders.Cache.Find<IAreaDataReader>());

        var services = new ServiceSeeker();
        ContextRegistry.Register(services);
        TaskRunner.Start(services.Found!.Require<IGameAreaService>().LoadContext(GameArea.EmptyScene, "Diorama"));
        // Waits for the new scene to be there and the old one to be gone, since both can exist for
        // a while during the change.
        _game.Host.RunUntil(static () => Scenes.ByName("Diorama") is not null && Scenes.ByName("Scenario") is null);
        _game.Host.Run(20);

        Assert.Null(DataReaders.Cache.Find<IAreaDataReader>());
        Assert.Null(DataReaders.Cache.Find<AreaBoundsAdapter>());
        Assert.Null(DataReaders.Cache.Find<TerrainDataReader>());
        Assert.Single(Scenes.All, static scene => scene.Name == "Diorama");

        // The first seeker still holds the services of the area that was left, so the way back
        // needs one registered in the new area.
        services = new ServiceSeeker();
        ContextRegistry.Register(services);
        _game.Host.RunUntil(() => services.Found is not null);
        Settle();
        TaskRunner.Start(services.Found!.Require<IGameAreaService>().LoadContext(GameArea.Core, ""));
        _game.Host.RunUntil(() => _game.Ui.IsVisible("Content/Build"));
        Settle();
        _game.Ui.Press("Content/Build");
        Settle();
        Assert.Equal("BuildCamera", Camera.Main!.Name);
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void Each_challenge_loads_its_own_terrain()
    {
        StartSettings.Challenge = "Harbour";
        _game.Start();

        Assert.Empty(_game.Host.Log.Errors);
        Assert.NotNull(Find.First<LandModel>());
        Assert.Equal("Harbour Days", _game.Ui.TextOf("Challenge/Name"));
    }

    [Fact]
    public void A_developers_scene_has_cameras_and_input_too()
    {
        (StartSettings.Area, StartSettings.Scene) = (GameArea.DevelopmentUi, "Scenario");

        _game.Host.RunUntil(static () => Find.Named("DevelopmentSceneUI") is not null && Find.First<LoadingProgressController>() is null);
        Settle();

        Assert.Equal("DioramaCamera", Camera.Main!.Name);
        // Here this button leads from the diorama to the build camera, whereas in the player's
        // scenario it leads back to the diorama.
        _game.Ui.Press("Content/View");
        Settle();
        Assert.Equal("BuildCamera", Camera.Main.Name);
        Assert.Empty(_game.Host.Log.Errors);
    }

    private void Settle() => _game.Settle(frames: 70);

    /// <summary>
    /// Runs a frame at the start position before pressing, so that the jump there is not part of
    /// the drag. The way is split into 20 moves, each made after a frame: for 300 pixels that is 15
    /// per move, so 285 are seen with the button held and the last 15 arrive together with the
    /// release. The 60 frames at the end let the camera come to rest.
    /// </summary>
    private void Drag(MouseButton button, Vector2 way)
    {
        var input = _game.Host.Input;
        input.Pointer = new Vector2(800, 450);
        _game.Host.Run();
        input.Hold(button);
        for (var i = 0; i < 20; i++)
        {
            _game.Host.Run();
            input.Pointer += way / 20;
        }

        input.Release(button);
        _game.Host.Run(60);
    }

    /// <summary>Gets the services as any scene object does.</summary>
    private sealed class ServiceSeeker : IController
    {
        public ServiceLocator? Found { get; private set; }

        public void InitializeController(ServiceLocator services) => Found = services;
    }

    /// <summary>
    /// Draws nothing and reports the first picture as unfinished until the test clears the flag, so
    /// the test decides when the scenario may open.
    /// </summary>
    private sealed class SlowGraphics : IGraphics
    {
        public bool IsDrawingFirstPicture { get; set; } = true;

        public void Render(CameraView view)
        {
        }

        public void Execute(DrawCommands commands)
        {
        }

        /// <summary>
        /// Four bytes per pixel, all zero: a texture of 2 by 3 gives 24 bytes.
        /// </summary>
        public byte[] ReadPixels(RenderTexture texture) => new byte[texture.Width * texture.Height * 4];
    }
}
