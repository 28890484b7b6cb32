/*
 * Lists the rewards of a daily reward message and shows how far their claim has come. UpdateUi
 * rebuilds the rows from the reader and then calls ShowClaimState. The claim notifications call
 * only ShowClaimState, so the rows stay as they are when the outcome arrives later.
 */
using Korvex.Vantor.Global.UI;
using Korvex.Vantor.Meta.MessageInbox.Notifications;
using Korvex.Vantor.Meta.PlayerRewards.RewardLists.Items;

namespace Korvex.Vantor.Meta.MessageInbox.DisplayElements;

/// <summary>The items of a daily reward, and whether they have reached the inventory.</summary>
public sealed class DailyRewardMessageView : MessageView
{
    private readonly List<RewardListItem> _rows = [];

    [Authored] private RewardListItem _rowTemplate = null!;
    [Authored] private SceneObject _rowParent = null!;
    [Authored] private SceneObject _claimed = null!;
    [Authored] private SceneObject _claimFailed = null!;
    [Authored] private ConfettiBurst _confetti = null!;

    public override void UpdateUi()
    {
        // Only the instantiated rows are destroyed; the template is not in _rows and stays
        // available for the next message.
        foreach (var row in _rows)
        {
            row.Owner.SetActive(false);
            Destroy(row.Owner);
        }

        _rows.Clear();
        foreach (var reward in MessageInboxDataReader.GetMessageRewards(CurrentMessageId) ?? [])
        {
            var row = Templates.Instantiate(_rowTemplate, _rowParent);
            row.Owner.SetActive(true);
            row.DisplayReward(reward);
            _rows.Add(row);
        }

        ShowClaimState();
    }

    protected override void RewardsClaimedNotificationReceived(RewardsClaimedMessageInboxNotification notification)
    {
        if (IsShowing(notification.MessageId)) ShowClaimState();
    }

    protected override void RewardsClaimFailedNotificationReceived(RewardsClaimFailedNotification notification)
    {
        if (IsShowing(notification.MessageId)) ShowClaimState();
    }

    /// <summary>
    /// An unclaimed reward shows the failure notice, a confirmed claim shows the claimed mark, and
    /// a claim still awaiting confirmation shows neither.
    /// </summary>
    private void ShowClaimState()
    {
        var isClaimed = MessageInboxDataReader.AreRewardsForMessageClaimed(CurrentMessageId);
        var isConfirmed = isClaimed && !MessageInboxDataReader.IsClaimUnconfirmed(CurrentMessageId);
        _claimed.SetActive(isConfirmed);
        _claimFailed.SetActive(!isClaimed);
        if (!isConfirmed || !MessageInboxDataReader.ShouldShowClaimRewardsAnimation(CurrentMessageId)) return;
        // Recorded together with the confetti, so that a later redraw of the same message does not
        // play it again.
        MessageInboxService.SetRewardsClaimedAnimationFinished(CurrentMessageId);
        _confetti.Play();
    }
}
