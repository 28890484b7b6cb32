/*
 * Checks the side panel of the main menu by comparing two independent readings: the substate held
 * by the UI director and the name of the toggle that is lit. The tests reach the menu through
 * PlayedGame, change tabs by click, purse, tutorial flag or pending navigation, and then compare
 * both. The badge tests also depend on the game's clock and on a stored preference that survives a
 * restart, which is why the game begins at a fixed UTC time.
 */
using System.Globalization;
using Korvex.Engine;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Global.RoutingData.Services;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Meta.MainSidePanel;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.EndToEnd.Menu;

public sealed class SidePanelTests : IDisposable
{
    private readonly PlayedGame _game = new(startTime: new DateTime(2026, 5, 4, 9, 5, 0, DateTimeKind.Utc));

    /// <summary>
    /// Gives -1 when the main menu state is not present, so a comparison fails with a readable
    /// value instead of an exception.
    /// </summary>
    private static int Substate => QuendelContainer.Get<IUiDirector>().TryGetState<MainMenuState>(out var menu) ? menu.CurrentSubstateIndex : -1;

    /// <summary>
    /// Assert.Single makes this fail when no tab or more than one tab is lit, so reading the name
    /// also checks that the toggles exclude each other.
    /// </summary>
    private static string LitTab =>
        Assert.Single(Find.First<MainSidePanelController>()!.GetComponentsInChildren<AnimatedToggle>(), static tab => tab.IsOn).Owner.Name;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Tabs_and_the_purse_switch_the_page()
    {
        _game.StartInMenu();
        Assert.Equal((MainMenuState.Substates.Home, "Home"), (Substate, LitTab));

        // The expected substates are plain numbers and not consecutive: Shop is 5, not 4.
        // Reordering the substates breaks this table.
        foreach (var tab in ((string Name, int Substate)[])[("Player", 0), ("Home", 1), ("Voting", 2), ("Leaderboards", 3), ("Shop", 5)])
        {
            _game.OpenTab(tab.Name);
            Assert.Equal((tab.Substate, tab.Name), (Substate, LitTab));
        }

        _game.Ui.Press("Purse/Tickets/More");
        _game.WaitForMenu();
        Assert.Equal((MainMenuState.Substates.Voting, "Voting"), (Substate, LitTab));
    }

    [Fact]
    public void The_voting_badge_counts_the_votings_that_started_since_the_tab_was_open()
    {
        const string Count = "Main_SidePanel/Tabs/Voting/New/Count";
        _game.StartInMenu();
        _game.Host.RunUntil(() => _game.Ui.IsVisible(Count));
        Assert.Equal("3", _game.Ui.TextOf(Count));

        _game.OpenTab("Voting");
        _game.Restart();
        _game.StartInMenu();
        // Waits for the three voting cards first, because a hidden badge proves nothing while the
        // votings are still loading. The two extra frames give the panel time to react to them.
        _game.Host.RunUntil(static () => ChallengeCards.In("Voting").Count == 3);
        _game.Host.Run(2);
        Assert.False(_game.Ui.IsVisible(Count));

        // Moves the clock on by 15 * 60 seconds in a single frame, enough for one more voting to
        // start. The badge then shows 1, not 4, since the three seen before the restart stay seen.
        _game.Host.Run(1, 15 * 60);
        _game.Host.RunUntil(() => _game.Ui.IsVisible(Count));
        Assert.Equal("1", _game.Ui.TextOf(Count));
    }

    [Fact]
    public void The_voting_badge_comes_back_when_a_clock_that_was_ahead_is_corrected()
    {
        // Stores a newest seen voting one year ahead, as ticks in invariant text. It has to be
        // written before the menu starts; taken literally, it would hide new votings for a year.
        Machine.Preferences.Set("NewestSeenVoting", Time.UtcNow.AddYears(1).Ticks.ToString(CultureInfo.InvariantCulture));

        _game.StartInMenu();
        _game.Host.RunUntil(static () => ChallengeCards.In("Voting").Count == 3);
        _game.Host.Run(1, 15 * 60);

        _game.Host.RunUntil(() => _game.Ui.IsVisible("Main_SidePanel/Tabs/Voting/New/Count"));
    }

    /// <summary>
    /// The middle row shows that the wanted tab still opens, but in its tutorial substate. In the
    /// other two the click is refused, so both readings must stay on Leaderboards.
    /// </summary>
    [Theory]
    [InlineData(TutorialBoolFlags.GotoHome, "Shop", MainMenuState.Substates.Leaderboards, "Leaderboards")]
    [InlineData(TutorialBoolFlags.GotoHome, "Home", MainMenuState.Substates.Home_Tutorial, "Home")]
    [InlineData(TutorialBoolFlags.GotoVoting, "Home", MainMenuState.Substates.Leaderboards, "Leaderboards")]
    public void The_tutorial_holds_tabs_back_and_the_open_one_stays_lit(TutorialBoolFlags flag, string clicked, int substate, string lit)
    {
        _game.StartInMenu();
        _game.OpenTab("Leaderboards");
        _game.Require<ITutorialService>().AddFlag(flag);

        _game.OpenTab(clicked);

        Assert.Equal((substate, lit), (Substate, LitTab));
    }

    [Fact]
    public void A_pending_navigation_picks_the_tab_once()
    {
        _game.Start();
        // The target is set after Start but before the menu area loads, since it is read while the
        // menu opens. The reload further down lands on Home, which shows that the first load used
        // it up.
        _game.Require<IRoutingService>().SetAutoNavigation<MainMenuState>(MainMenuState.Substates.Shop);
        var areas = _game.Require<IGameAreaService>();

        _game.Host.Await(areas.LoadContext(GameArea.Meta, ""));
        _game.WaitForMenu();
        Assert.Equal((MainMenuState.Substates.Shop, "Shop"), (Substate, LitTab));

        _game.Host.Await(areas.ReloadContext(GameArea.Meta));
        _game.WaitForMenu();
        Assert.Equal((MainMenuState.Substates.Home, "Home"), (Substate, LitTab));
        Assert.Empty(_game.Host.Log.Errors);
    }
}
