using System.Collections;
using Korvex.Engine.Animation;
using Korvex.Vantor.Core.ChallengeRequirements.Data;
using Korvex.Vantor.Global.Loca.Data;

namespace Korvex.Vantor.Core.ChallengeRequirements.Controllers;

/// <summary>A row that shows one requirement: its text, its amount and whether it is met.</summary>
public abstract class RequirementListItem : Component
{
    private static readonly int _completed = AnimatorNames.Hash("Completed");

    [Authored] private Label _label = null!;
    [Authored] private Label _valueText = null!;
    [Authored] private Animator _animator = null!;

    private ChallengeProgressDataReader? _progressReader;
    private LocaDataReader _locaDataReader = null!;
    private Wait _fulfilledDelay = null!;
    private bool _wasShown;

    /// <summary>What the row shows, which may lag behind the real progress.</summary>
    public RequirementProgressInfo ProgressInfo { get; private set; }

    public virtual void SetProgress(RequirementProgressInfo info)
    {
        ProgressInfo = info;
        _label.Text = info.GetLocalizedString(_locaDataReader);
        _valueText.Text = info.AmountString;
        _animator.SetBool(_completed, info.ProgressMet);
    }

    /// <summary>A routine that brings the row up to date. A newly met requirement is marked after a delay.</summary>
    public IEnumerator UpdateProgress(ChallengeProgressDataReader reader)
    {
        if (reader.UpdateProgress(ProgressInfo) is not { } current || current == ProgressInfo) yield break;
        if (current.ProgressMet && !ProgressInfo.ProgressMet) yield return _fulfilledDelay;

        // Read again: the player may have bulldozed something during the delay.
        ShowCurrentProgress(reader);
    }

    protected void InitializeRow(RequirementProgressInfo info, float delay)
    {
        ProgressInfo = info;
        _progressReader = DataReaders.Cache.Require<ChallengeProgressDataReader>();
        _locaDataReader = DataReaders.Cache.Require<LocaDataReader>();
        _fulfilledDelay = Wait.Seconds(delay);
        if (IsActiveAndEnabled) OnEnabled();
    }

    // An inactive animator does not keep its parameters, so the state is set whenever the row appears.
    protected override void OnEnabled()
    {
        if (_progressReader is null) return;
        if (_wasShown) SetProgress(ProgressInfo);
        else ShowCurrentProgress(_progressReader);
        _wasShown = true;
    }

    private void ShowCurrentProgress(ChallengeProgressDataReader reader) => SetProgress(reader.UpdateProgress(ProgressInfo) ?? ProgressInfo);
}
