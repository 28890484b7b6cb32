using Korvex.Quendel.UI.TextTools;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.Header;
using Korvex.Vantor.Meta.Challenges.Utils;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.Footer;

/// <summary>The popup's last line, by phase: the button that enters the challenge, the time left to vote, or the end date.</summary>
public sealed class ChallengeDetailsPopupFooter : ChallengeDetailsPart
{
    [Authored] private SceneObject _playable = null!;
    [Authored] private SceneObject _inVoting = null!;
    [Authored] private SceneObject _archived = null!;
    [Authored] private TimerDisplay _timerDisplay = null!;
    [Authored] private TextFormatHandler _softCurrencyReward = null!;
    [Authored] private TextFormatHandler _ticketRequirement = null!;
    [Authored] private Label _enterLabel = null!;
    [Authored] private Label _challengeEnd = null!;

    public void ShowChallengeFooter(ChallengeData challenge)
    {
        switch (challenge.ChallengePhase)
        {
            case ChallengePhase.Submission:
                ShowOnly(_playable);
                _enterLabel.Text = ChallengeTexts.EnterLabelOf(challenge.ResourceRef, Texts);
                SetSoftCurrencyReward(challenge.ResourceRef.Get(), Texts);
                SetTicketsReward(challenge.ResourceRef.Get(), Texts);
                break;
            case ChallengePhase.Voting:
                ShowOnly(_inVoting);
                _timerDisplay.SetTargetDate(challenge.EndVotingTimeUtc);
                break;
            case ChallengePhase.Finished or ChallengePhase.Archived:
                ShowOnly(_archived);
                _challengeEnd.Text = "Challenge ended on " + Texts.Date(challenge.EndVotingTimeUtc, DateFormat.DateOnly);
                break;
        }
    }

    public void SetSoftCurrencyReward(ChallengeResource resource, LocaDataReader texts) =>
        _softCurrencyReward.SetFormattedText(texts.ThousandSeparator(resource.SubmissionReward?.Quantity ?? 0));

    /// <summary>Shows the entry cost.</summary>
    public void SetTicketsReward(ChallengeResource resource, LocaDataReader texts) =>
        _ticketRequirement.SetFormattedText(texts.ThousandSeparator(resource.EntryCost?.Quantity ?? 0));

    private void ShowOnly(SceneObject variant)
    {
        _playable.SetActive(variant == _playable);
        _inVoting.SetActive(variant == _inVoting);
        _archived.SetActive(variant == _archived);
    }
}
