/*
 * Opens the menu while requests for the user are refused with status 500, then checks that the top
 * bar recovers by itself and that the level track recovers through its retry button. The
 * constructor sets up the outage and lets pending work run out, so both tests begin after the
 * failures have been handled. Clearing the faults is what brings the backend back.
 */
using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Nimbral.Common.Exceptions;

namespace Korvex.Vantor.EndToEnd.Profile;

/// <summary>The player's own profile cannot be fetched as the menu opens.</summary>
public sealed class ProfileOutageTests : IDisposable
{
    private const string Name = "Main_SidePanel/Player/Face/Card/Name";
    private const string Status = "PlayerProgression/Card/Track/Status/";

    private readonly PlayedGame _game = new();

    public ProfileOutageTests()
    {
        for (var i = 0; i < 10; i++) _game.Faults.Refuse("GET", "user/", new NimbralException(1, 500, "Out of order"));
        _game.StartInMenu();
        _game.Host.RunUntil(static () => !ExternalWork.IsPending);
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_top_bar_fills_in_when_the_backend_is_back()
    {
        // Read before the faults are cleared, so that the wait below compares against the text
        // shown during the outage.
        var blank = _game.Ui.TextOf(Name);

        _game.Faults.Clear();

        _game.Host.RunUntil(() => _game.Ui.TextOf(Name) != blank);
    }

    [Fact]
    public void The_level_track_offers_another_try()
    {
        _game.Ui.Press("Main_SidePanel/Player");
        _game.Host.RunUntil(() => PlayedGame.IsReady<PlayerProgressionState>() && _game.Ui.IsVisible(Status + "Failed/Retry"));
        _game.Faults.Clear();

        _game.Ui.Press(Status + "Failed/Retry");

        // Both views must be gone: the retry button alone also disappears while the track is
        // merely loading again.
        _game.Host.RunUntil(() => !_game.Ui.IsVisible(Status + "Failed/Retry") && !_game.Ui.IsVisible(Status + "Loading/Title"), limit: 5);
    }
}
