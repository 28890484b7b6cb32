using Korvex.Engine.Ui;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Quendel.Core;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Controllers;

namespace Korvex.Vantor.EndToEnd.Errors;

public sealed class ToastTests
{
    [Fact]
    public void Error_toasts_are_shown_one_at_a_time()
    {
        using var game = new PlayedGame();
        var errors = Start(game);

        errors.ShowToast("The ferry sank", "Nobody was on board", showDuration: 1);
        errors.ShowToast("The bridge too", showDuration: 1);
        game.Host.Run(50);
        Assert.True(game.Ui.IsVisible("GenericToast/Content/Card"));
        Assert.Equal("The ferry sank\nNobody was on board", game.Ui.TextOf("GenericToast/Content/Card/Message"));

        game.Host.RunUntil(() => game.Ui.TextOf("GenericToast/Content/Card/Message") == "The bridge too");
        game.Host.Run(30);
        Assert.True(game.Ui.IsVisible("GenericToast/Content/Card"));
        game.Host.Run(100);
        Assert.False(game.Ui.IsVisible("GenericToast/Content/Card"));
    }

    [Fact]
    public void A_throwing_toast_callback_does_not_block_later_toasts()
    {
        using var game = new PlayedGame();
        var errors = Start(game);
        var isOver = false;

        errors.ShowToast("The ferry sank", onShown: () => throw new InvalidOperationException($"{isOver = true}"), showDuration: 0);
        game.Host.RunUntil(() => isOver);
        errors.ShowToast("The bridge too", showDuration: 1);
        game.Host.Run(50);

        Assert.Equal("The bridge too", game.Ui.TextOf("GenericToast/Content/Card/Message"));
    }

    [Fact]
    public void A_toast_never_blocks_the_map_and_outlasts_a_change_of_view()
    {
        using var game = new PlayedGame();
        var errors = Start(game);
        game.Host.Run(60);

        errors.ShowToast("The ferry sank", showDuration: 4);
        AssertMapIsFree(frames: 40);
        game.Ui.Press("Content/Build");
        game.Host.Run(100);
        Assert.True(game.Ui.IsVisible("GenericToast/Content/Card"));

        AssertMapIsFree(frames: 150);
        Assert.False(game.Ui.IsVisible("GenericToast/Content/Card"));

        void AssertMapIsFree(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                game.Host.Run();
                Assert.False(EventSystem.Current.CoversWorld);
            }
        }
    }

    [Fact]
    public void A_request_may_fail_while_a_restart_has_closed_all_screens()
    {
        using var game = new PlayedGame();
        var errors = Start(game);
        QuendelContainer.ClearBindings();

        errors.ShowToast("The ferry sank");
    }

    private static IErrorsService Start(PlayedGame game)
    {
        game.Start();
        var scene = new SceneController();
        ContextRegistry.Register(scene);
        return scene.Services!.Require<IErrorsService>();
    }

    private sealed class SceneController : IController
    {
        public ServiceLocator? Services { get; private set; }

        public void InitializeController(ServiceLocator services) => Services = services;
    }
}
