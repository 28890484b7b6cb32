using Korvex.Engine;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.Widgets;
using Korvex.Testing.Game;
using Korvex.Vantor.Meta.MainSidePanel;

namespace Korvex.Vantor.EndToEnd.Menu;

public sealed class SidePanelTests : IDisposable
{
    private static readonly string[] _tabs = ["Player", "Home", "Voting", "Leaderboards", "Council", "Shop"];

    private readonly PlayedGame _game = new();

    private static int Substate => QuendelContainer.Get<IUiDirector>().TryGetState<MainMenuState>(out var menu) ? menu.CurrentSubstateIndex : -1;

    private static string LitTab =>
        Assert.Single(Find.First<MainSidePanelController>()!.GetComponentsInChildren<AnimatedToggle>(), static tab => tab.IsOn).Owner.Name;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Tabs_and_the_purse_switch_the_page()
    {
        _game.StartInMenu();
        Assert.Equal((MainMenuState.Substates.Home, "Home"), (Substate, LitTab));

        for (var i = 0; i < _tabs.Length; i++)
        {
            _game.OpenTab(_tabs[i]);
            Assert.Equal((i, _tabs[i]), (Substate, LitTab));
        }

        _game.Ui.Press("Purse/Tickets/More");
        _game.WaitForMenu();
        Assert.Equal((MainMenuState.Substates.Voting, "Voting"), (Substate, LitTab));
    }
}
