/*
 * Shows a challenge's star rating, either at once or as a count that hands out prizes on the way.
 * Reset comes first: it cancels the previous run, empties the reward list and labels the locked
 * slots; then ShowAtOnce or Animate fills in the result. Both go through RevealReached, which
 * moves earned rewards out of a private copy into the visible list. While Animate runs, a
 * notification tells the rest of the application that counters are held, and it is withdrawn at
 * the end, on Reset or when the component is disabled.
 */
using System.Collections;
using Korvex.Engine.Animation;
using Korvex.Quendel.Gameplay.AnimationTools;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.UI;
using Korvex.Vantor.Global.UI.Displays.ItemDisplays;
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Meta.PlayerRewards.RewardLists;
using Korvex.Vantor.Utilities;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.MessageInbox.DisplayElements;

/// <summary>The rating and the prizes of a challenge result: counts the stars up and reveals each prize as they reach it.</summary>
public sealed class RatingReveal : Component
{
    private const string Rating = "Rating";
    private const string Counting = "Counting";
    private const string Finished = "Finished";

    private static readonly ILogger _logger = LoggerProvider.Get<RatingReveal>();

    [Authored] private Animator _stageAnimator = null!;
    [Authored] private CounterHandler _counter = null!;
    [Authored] private AnimatorFloatTransition _starTransition = null!;
    [Authored] private Animator _starAnimator = null!;
    [Authored] private float _waitSeconds = 2;
    [Authored] private Label _verdict = null!;
    [Authored] private RewardList _rewardList = null!;
    [Authored] private ConfettiBurst _confetti = null!;

    /// <summary>The labels of the slots behind the reward list, which show the rating that each prize requires.</summary>
    [Authored] private List<Label> _lockedSlots = [];

    private RoutineHandle? _animation;
    /// <summary>
    /// The state last published by HoldCounters, kept so that each hold is matched by one release.
    /// </summary>
    private bool _holdsCounters;

    /// <summary>True during the wait and the count.</summary>
    public bool IsAnimating => _animation is { IsRunning: true };

    private static LocaDataReader Texts => DataReaders.Cache.Require<LocaDataReader>();

    /// <summary>Cancels any animation and shows no stars and all of the challenge's prizes as locked.</summary>
    public void Reset(ChallengeResource challenge)
    {
        StopRoutine(_animation);
        HoldCounters(false);
        // Stopped before SetStars(0), or a transition still under way could move the stars again.
        _starTransition.StopTransition();
        _rewardList.Clear();
        _stageAnimator.SetBool(Counting, false);
        _stageAnimator.SetBool(Finished, false);
        SetStars(0);

        // Sorted ascending, so the first slot carries the lowest requirement. With three prizes
        // and five slots, the last two slots are hidden; prizes beyond the number of slots get no
        // label.
        var requirements = (challenge.ChallengeRewards ?? []).Select(prize => prize.RatingRequirement).Order().ToList();
        foreach (var (index, slot) in _lockedSlots.Index())
        {
            slot.Owner.Parent!.SetActive(index < requirements.Count);
            if (index >= requirements.Count) continue;
            var stars = Texts.FixedPoint(RatingUtils.ConvertStarRating(requirements[index]), Precision.OneDecimalDigit);
            slot.Text = Texts.Tr("Inbox_Result_Locked", new Dictionary<string, object> { ["stars"] = stars });
        }
    }

    /// <summary>
    /// Does not clear the list itself, so calling it twice without Reset would add the rewards
    /// twice.
    /// </summary>
    public void ShowAtOnce(float stars, IReadOnlyList<RewardData> rewards)
    {
        SetStars(stars);
        RevealReached(Check(rewards), stars);
        ShowVerdict(stars);
    }

    /// <summary>Starts counting after the authored wait, and no earlier than <paramref name="canStart"/> allows.</summary>
    public void Animate(float stars, IReadOnlyList<RewardData> rewards, Func<bool> canStart)
    {
        // The hold begins before the wait, so it also covers the time until canStart allows the
        // count.
        HoldCounters(true);
        _animation = StartRoutine(Animation(stars, Check(rewards), canStart));
    }

    // Closing the message ends the animation.
    protected override void OnDisabled() => HoldCounters(false);

    private static List<RewardData> Check(IReadOnlyList<RewardData> rewards)
    {
        // A missing requirement is only logged here. The reward stays in the list, and
        // RevealReached treats the requirement as 0.
        if (rewards.Any(reward => reward.RewardRatingRequirement is null)) _logger.Error("There is a reward rating requirement which is null");
        // Copied because RevealReached removes entries, which must not alter the caller's list.
        return [.. rewards];
    }

    /// <summary>
    /// Waits for the authored time, then checks canStart once per frame. During the count, prizes
    /// are compared with the moving star value, not with the final one.
    /// </summary>
    private IEnumerator Animation(float stars, List<RewardData> hidden, Func<bool> canStart)
    {
        yield return Wait.Seconds(_waitSeconds);
        while (!canStart()) yield return null;

        _stageAnimator.SetBool(Counting, true);
        _counter.EndValue = stars;
        _counter.StartCounter();
        _starTransition.TransitionTo(stars);
        while (_counter.IsPlaying)
        {
            RevealReached(hidden, _starTransition.GetValue());
            yield return null;
        }

        // The last value sampled in the loop can lie below the final rating, so a prize that needs
        // exactly these stars is caught here.
        RevealReached(hidden, stars);
        HoldCounters(false);
        ShowVerdict(stars);
        _confetti.Play();
    }

    private void HoldCounters(bool areHeld)
    {
        // Publishes changes only: a Reset followed by disabling the component sends one release at
        // most.
        if (areHeld == _holdsCounters) return;
        _holdsCounters = areHeld;
        NotificationBuses.Application.GetPublishDataAction<CountersHeldNotification>()(new CountersHeldNotification(areHeld));
    }

    /// <summary>
    /// Equal start and end values make the counter stand still at this number. Animate later raises
    /// only the end value, so its count runs from the zero set by Reset.
    /// </summary>
    private void SetStars(float stars)
    {
        _counter.StartValue = stars;
        _counter.EndValue = stars;
        _counter.CreateFormat();
        _counter.ResetCounter();
        _starAnimator.SetFloat(Rating, stars);
    }

    /// <summary>Moves the rewards that these stars have earned from <paramref name="hidden"/> to the list.</summary>
    private void RevealReached(List<RewardData> hidden, float stars)
    {
        for (var i = 0; i < hidden.Count; i++)
        {
            if (RatingUtils.ConvertStarRating(hidden[i].RewardRatingRequirement ?? 0) > stars) continue;
            _rewardList.Add(hidden[i]);
            // Stepping back makes up for the entries that move down. At 3.2 stars, with prizes
            // needing 2, 3 and 5, removing the first puts the second at index 0, where the next
            // pass finds it; the third stays hidden.
            hidden.RemoveAt(i--);
        }
    }

    private void ShowVerdict(float stars)
    {
        // The first matching arm wins and its limit is included: 3.5 gives Great, while 3.4 falls
        // through to Good.
        _verdict.Text = Texts.Tr(stars switch
        {
            >= 4.5f => "Inbox_Verdict_Best",
            >= 3.5f => "Inbox_Verdict_Great",
            >= 2.5f => "Inbox_Verdict_Good",
            _ => "Inbox_Verdict_Fair",
        });
        _stageAnimator.SetBool(Finished, true);
    }
}
