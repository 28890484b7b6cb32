/*
 * Switches the popup's footer between three variants by challenge phase and fills the variant that
 * it shows. ShowChallengeFooter is the entry: it stores the run's schedule event id, which
 * OnUpdate then uses to ask the inbox about an unread result, whatever the phase. During
 * submission it also sets the reward, the entry cost and a caption that compares this cost with
 * the tickets in the inventory. Texts and the inbox come from data readers, so nothing but the run
 * id and the caption's usual color is kept here.
 */
using Korvex.Quendel.UI.TextTools;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Inventory.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.Header;
using Korvex.Vantor.Meta.Challenges.Utils;
using Korvex.Vantor.Meta.MessageInbox.Data;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Scheduling.Model;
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
    [Authored] private Label _ticketCaption = null!;
    [Authored] private Color _tooFewTicketsColor = default;
    [Authored] private Label _enterLabel = null!;
    [Authored] private Label _challengeEnd = null!;

    /// <summary>Leads to the inbox while the result waits there unread.</summary>
    [Authored] private SceneObject _newResult = null!;

    private Color? _usualCaptionColor;
    private ScheduleEventId _run;

    private static MessageInboxDataReader Inbox => DataReaders.Cache.Require<MessageInboxDataReader>();

    public void ShowChallengeFooter(ChallengeData challenge)
    {
        _run = challenge.ScheduleEventId;
        switch (challenge.ChallengePhase)
        {
            case ChallengePhase.Submission:
                ShowOnly(_playable);
                _enterLabel.Text = ChallengeTexts.EnterLabelOf(challenge.ResourceRef, Texts);
                SetSoftCurrencyReward(challenge.ResourceRef.Get(), Texts);
                SetTicketsReward(challenge.ResourceRef.Get(), Texts);
                ShowTicketCaption(challenge.ResourceRef.Get().EntryCost);
                break;
            case ChallengePhase.Voting:
                ShowOnly(_inVoting);
                // The footer counts to the end of voting, whereas the header's timer counts to its
                // start.
                _timerDisplay.SetTargetDate(challenge.EndVotingTimeUtc);
                break;
            case ChallengePhase.Finished or ChallengePhase.Archived:
                ShowOnly(_archived);
                _challengeEnd.Text = "Challenge ended on " + Texts.Date(challenge.EndVotingTimeUtc, DateFormat.DateOnly);
                break;
        }
    }

    /// <summary>
    /// A challenge without a reward shows 0 rather than leaving the number of the previous
    /// challenge in place.
    /// </summary>
    public void SetSoftCurrencyReward(ChallengeResource resource, LocaDataReader texts) =>
        _softCurrencyReward.SetFormattedText(texts.ThousandSeparator(resource.SubmissionReward?.Quantity ?? 0));

    /// <summary>Shows the entry cost.</summary>
    public void SetTicketsReward(ChallengeResource resource, LocaDataReader texts) =>
        _ticketRequirement.SetFormattedText(texts.ThousandSeparator(resource.EntryCost?.Quantity ?? 0));

    // The inbox can be read while the popup is open.
    protected override void OnUpdate() => _newResult.SetActive(Inbox.HasUnreadResult(_run));

    /// <summary>Without this the player would learn only after building that the tickets do not suffice.</summary>
    private void ShowTicketCaption(ResourceQuantity? cost)
    {
        // Without a cost the inventory is not read, and 0 owned against 0 needed suffices. With a
        // cost of 3, a player who owns 3 passes, while one who owns 2 gets the other caption and
        // color with a count of 2.
        var owned = cost is null ? 0 : DataReaders.Cache.Require<IInventoryDataReader>().GetLocalItemCount(cost.ResourceRef);
        var suffices = owned >= (cost?.Quantity ?? 0);
        // Has to come before the color is assigned below. It keeps the first color it reads, so a
        // later call after a shortage can restore it instead of taking the warning color for the
        // usual one.
        _usualCaptionColor ??= _ticketCaption.Color;
        _ticketCaption.Color = suffices ? _usualCaptionColor.Value : _tooFewTicketsColor;
        _ticketCaption.Text = suffices
            ? Texts.Tr("Details_EntryCost")
            : Texts.Tr("Details_TooFewTickets", new Dictionary<string, object> { ["count"] = owned });
    }

    private void ShowOnly(SceneObject variant)
    {
        // Sets all three on each call, so the variant of the previous phase goes off. The argument
        // must be one of these three fields, or none stays visible.
        _playable.SetActive(variant == _playable);
        _inVoting.SetActive(variant == _inVoting);
        _archived.SetActive(variant == _archived);
    }
}
