/*
 * Requests two toasts back to back and checks that the second waits for the first, then that the
 * card disappears. The toasts go through the errors service, which the test obtains by registering
 * a small controller of its own.
 */
using Korvex.Library.Component.ServiceLocator;
using Korvex.Vantor.Global.Errors.Services;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Controllers;

namespace Korvex.Vantor.EndToEnd;

public sealed class ToastTests
{
    [Fact]
    public void Failures_are_told_one_after_the_other()
    {
        using var game = new PlayedGame();
        game.Start();
        var scene = new SceneController();
        // Registration has to come before the toasts, because Services stays null until
        // InitializeController is called.
        ContextRegistry.Register(scene);

        scene.Services!.Get<IErrorsService>()!.ShowToast("The ferry sank", "Nobody was on board", showDuration: 1);
        scene.Services!.Get<IErrorsService>()!.ShowToast("The bridge too", showDuration: 1);
        game.Host.Run(50);
        Assert.True(game.Ui.IsVisible("GenericToast/Content/Card"));
        // Title and message are expected in one label, joined by a line break.
        Assert.Equal("The ferry sank\nNobody was on board", game.Ui.TextOf("GenericToast/Content/Card/Message"));

        game.Host.RunUntil(() => game.Ui.TextOf("GenericToast/Content/Card/Message") == "The bridge too");
        // The second toast must still be up 30 steps after its text appears, and gone after 100
        // more.
        game.Host.Run(30);
        Assert.True(game.Ui.IsVisible("GenericToast/Content/Card"));
        game.Host.Run(100);
        Assert.False(game.Ui.IsVisible("GenericToast/Content/Card"));
    }

    private sealed class SceneController : IController
    {
        public ServiceLocator? Services { get; private set; }

        public void InitializeController(ServiceLocator services) => Services = services;

        public void Dispose()
        {
        }
    }
}
