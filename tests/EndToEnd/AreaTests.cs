/*
 * Covers two edge cases of loading an area: asking for the one that is already loaded, which must
 * leave the screen as it is, and an object that throws during initialisation, which must end in a
 * warning. The first test gets the area service through a controller of its own, the second
 * presses the restart button and expects the game to start again.
 */
using Korvex.Engine;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Quendel.Core;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Controllers;

namespace Korvex.Vantor.EndToEnd;

public sealed class AreaTests
{
    [Fact]
    public void Going_where_the_player_is_already_changes_nothing_on_the_screen()
    {
        using var game = new PlayedGame();
        game.Start();
        var visitor = new SceneObject("Visitor").AddComponent<Visitor>();
        // Areas is null until InitializeController has run, and the next statement reads it.
        ContextRegistry.Register(visitor);

        TaskRunner.Start(visitor.Areas.LoadContext(GameArea.Core, ""));
        game.Host.Run(60);

        Assert.True(game.Ui.IsVisible("Scenario_DioramaView"));
        Assert.False(game.Ui.IsVisible("LoadingScreen"));
        Assert.Contains(game.Host.Log.Lines, static line => line.Text.Contains("Didn't load area because it's already loaded."));
    }

    [Fact]
    public void A_broken_object_of_an_area_ends_in_the_warning_and_not_in_an_endless_loading_screen()
    {
        using var game = new PlayedGame();
        // Waits for the scene alone and not for the whole start, so that the broken object can
        // still take part in the initialisation.
        game.Host.RunUntil(static () => Scenes.ByName("Scenario") is not null);
        new SceneObject("Broken").AddComponent<BrokenObject>();

        game.Host.RunUntil(() => game.Ui.IsVisible("SoftResetWarning/Card"));
        game.Host.Run(30);
        Assert.StartsWith("InitializationRegistry", game.Ui.TextOf("SoftResetWarning/Card/Title"));

        game.Ui.Press("SoftResetWarning/Card/Restart");
        game.Start();
    }

    private sealed class BrokenObject : Component, IInitializable
    {
        public void Initialize() => throw new InvalidOperationException("broken");
    }

    /// <summary>Reaches the areas as any control of a scene may.</summary>
    private sealed class Visitor : Component, IController
    {
        public IGameAreaService Areas { get; private set; } = null!;

        public void InitializeController(ServiceLocator services) => Areas = services.Require<IGameAreaService>();

        public void Dispose()
        {
        }
    }
}
