using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiElementPopulationParamsGenerated;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;

namespace Korvex.Vantor.EndToEnd.Startup;

/// <summary>No game code opens this popup, so no other test loads it.</summary>
public sealed class NewVersionPopupTests
{
    [Fact]
    public void The_popup_opens_over_the_menu_and_its_button_closes_it()
    {
        using var game = new PlayedGame();
        game.StartInMenu();
        var director = QuendelContainer.Get<IUiDirector>();

        game.Host.Await(director.AddState<NewClientVersionPopupState>(new NewClientVersionPopupStatePopulationParams()));
        game.Ui.Press("NewClientVersionPopup/Card/Close");
        game.Host.RunUntil(() => director.InputLockHandler.GetLockReasons().Count == 0);

        Assert.True(director.TryGetCurrentActiveState(out var state));
        Assert.IsType<MainMenuState>(state);
        Assert.Empty(game.Host.Log.Errors);
    }
}
