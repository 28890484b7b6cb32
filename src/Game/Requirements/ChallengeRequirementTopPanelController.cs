/*
 * Mirrors the progress towards the minimum total in a fill bar, a label and two animator flags.
 * Refresh reads a new snapshot at setup, on each ChallengeRequirementsUpdatedNotification and
 * whenever the component is enabled, until Dispose unsubscribes and drops the reader.
 */
using Korvex.Engine.Animation;
using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Core.ChallengeRequirements.Notifications;

namespace Korvex.Vantor.Core.ChallengeRequirements.Controllers;

/// <summary>The bar at the top of the scenario screen: the structures placed, against the challenge's minimum.</summary>
public sealed class ChallengeRequirementTopPanelController : Component, IController
{
    [Authored] private Image _progressBarFill = null!;
    [Authored] private Label _valueText = null!;
    [Authored] private Animator _progressBarAnimator = null!;

    [Inject] private ChallengeProgressDataReader? _challengeProgressDataReader;

    private Action? _unsubscribeAction;

    public void InitializeController(ServiceLocator services)
    {
        NotificationBuses.Core.Subscribe<ChallengeRequirementsUpdatedNotification>(Refresh, ref _unsubscribeAction);
        Refresh();
    }

    public void Dispose()
    {
        _unsubscribeAction?.Invoke();
        _unsubscribeAction = null;
        _challengeProgressDataReader = null;
    }

    protected override void OnEnabled() => Refresh();

    private void Refresh()
    {
        // OnEnabled may run while no reader is set, as after Dispose.
        if (_challengeProgressDataReader is null) return;
        var minimum = _challengeProgressDataReader.GetTotalStructuresAmountProgress();
        // Without a minimum this is the default snapshot, 0 of 0, which gives a full bar and
        // ProgressMet true; only HasMinimum tells the animator the difference.
        var progress = minimum.GetValueOrDefault();
        _progressBarFill.FillAmount = progress.Fraction;
        // The count is not capped as in AmountString: 7 of 5 shows as 7/5.
        _valueText.Text = $"{progress.CurrentAmount}/{progress.TotalAmount}";
        _progressBarAnimator.SetBool("RequirementFulfilled", progress.ProgressMet);
        _progressBarAnimator.SetBool("HasMinimum", minimum is not null);
    }
}
