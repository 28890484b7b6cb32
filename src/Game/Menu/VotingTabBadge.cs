using System.Globalization;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Global.Challenge.Data;

namespace Korvex.Vantor.Meta.MainSidePanel;

/// <summary>Counts the challenges whose voting has started since the player last opened the voting tab.</summary>
public sealed class VotingTabBadge : Component, IController
{
    private const string SeenKey = "NewestSeenVoting";

    [Authored] private AnimatedToggle _tab = null!;
    [Authored] private SceneObject _badge = null!;
    [Authored] private Label _count = null!;

    [Inject] private ChallengesDataReader? _challenges;

    private long _seenTicks;
    private int _shownCount;

    public void InitializeController(ServiceLocator services)
    {
        // Stored while the clock was ahead, the time would hide the badge until it has come.
        _seenTicks = long.TryParse(Machine.Preferences.Get(SeenKey), CultureInfo.InvariantCulture, out var ticks) ? Math.Min(ticks, Time.UtcNow.Ticks) : 0;
    }

    public void Dispose() => _challenges = null;

    // Phases change without a notification.
    protected override void OnUpdate()
    {
        if (_challenges?.GetViewableChallenges() is not { } runs) return;
        var unseen = 0;
        var newest = _seenTicks;
        for (var i = 0; i < runs.Count; i++)
        {
            if (runs[i].ChallengePhase != ChallengePhase.Voting || runs[i].VotingTimeUtc.Ticks <= _seenTicks) continue;
            unseen++;
            newest = Math.Max(newest, runs[i].VotingTimeUtc.Ticks);
        }

        if (_tab.IsOn && unseen > 0)
        {
            _seenTicks = newest;
            Machine.Preferences.Set(SeenKey, newest.ToString(CultureInfo.InvariantCulture));
            unseen = 0;
        }

        if (unseen == _shownCount) return;
        _shownCount = unseen;
        _count.Text = unseen.ToString(CultureInfo.InvariantCulture);
        _badge.SetActive(unseen > 0);
    }
}
