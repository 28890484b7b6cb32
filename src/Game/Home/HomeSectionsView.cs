/*
 * Turns the state of the challenge requests and three list lengths into the texts, notices and
 * layout around the lists. The controller calls Show after each list or request change, and every
 * call recomputes everything, so no state is kept between calls. Show picks the status of the
 * submission list, lets three helpers fill the notices from the cached data readers, and then
 * divides the lower row between voting and finished challenges. The helpers' order matters,
 * because ShowKept can hide what ShowSubmitted has shown.
 */
using System.Globalization;
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.UI;
using Korvex.Vantor.Meta.Challenges.Utils;

namespace Korvex.Vantor.Meta.Challenges.DisplayElements;

/// <summary>Everything around the home screen's lists: their counts, their empty states, and how the lower two share a row.</summary>
public sealed class HomeSectionsView : Component
{
    [Authored] private Label _submissionCount = null!;
    [Authored] private SceneObject _submitted = null!;
    [Authored] private Label _submittedText = null!;
    [Authored] private SceneObject _kept = null!;
    [Authored] private Label _keptText = null!;
    [Authored] private ListStatusView _submissionStatus = null!;
    [Authored] private SceneObject _submissionStatusCard = null!;
    [Authored] private Label _emptyText = null!;
    [Authored] private RectTransform _votingSection = null!;
    [Authored] private RectTransform _finishedSection = null!;
    [Authored] private SceneObject _noneFinished = null!;

    /// <summary>The width of a small card with its margins.</summary>
    [Authored] private float _cardWidth = 1;

    /// <summary>More voting cards than this scroll.</summary>
    [Authored] private int _maxVotingCards = 4;

    /// <summary>
    /// Applied only while there are voting cards; without them the finished section starts at the
    /// left edge.
    /// </summary>
    [Authored] private float _sectionGap = 0;

    /// <summary>
    /// The first matching case wins: any open challenge hides the loading and failed states, and a
    /// request that is loading again after a failure shows as loading. Empty remains for a request
    /// that is neither loading nor failed.
    /// </summary>
    public void Show(ChallengeRequests requests, int open, int voting, int finished)
    {
        var status = requests switch
        {
            _ when open > 0 => ListStatus.None,
            { IsLoading: true } => ListStatus.Loading,
            { HasFailed: true } => ListStatus.Failed,
            _ => ListStatus.Empty,
        };
        _submissionStatus.Show(status);
        _submissionStatusCard.SetActive(status != ListStatus.None);
        // The count is blank for zero, and one challenge has a text key of its own.
        _submissionCount.Text = open == 0 ? "" : DataReaders.Cache.Require<LocaDataReader>()
            .Tr(open == 1 ? "Home_OneChallenge" : "Home_Challenges", new Dictionary<string, object> { ["count"] = open });
        ShowNextStart();
        // Has to run before ShowKept, which hides this notice when it has one itself. In the
        // reverse order both could show.
        ShowSubmitted();
        ShowKept();

        // The card above already shows that the challenges are loading or failed to.
        _finishedSection.Owner.SetActive(finished > 0 || requests is { IsLoading: false, HasFailed: false });
        _noneFinished.SetActive(finished == 0);

        // The width stops growing at the maximum: with a card width of 1 and a maximum of 4, six
        // voting cards take a width of 4.
        var votingWidth = Math.Min(voting, _maxVotingCards) * _cardWidth;
        var left = voting > 0 ? votingWidth + _sectionGap : 0;
        _votingSection.SizeDelta = _votingSection.SizeDelta with { X = votingWidth };
        // The finished section moves right by the space that voting takes, and the line below
        // takes the same amount off its width. Without voting cards both values are 0.
        _finishedSection.AnchoredPosition = _finishedSection.AnchoredPosition with { X = left };
        _finishedSection.SizeDelta = _finishedSection.SizeDelta with { X = -left };
    }

    /// <summary>
    /// ConvertTimeFromUtc throws for a DateTime of local kind, so the kind is set to UTC first,
    /// which leaves the clock value unchanged. In a zone two hours ahead, 18:30 UTC becomes
    /// "20:30"; the date is dropped.
    /// </summary>
    private static string LocalTime(DateTime utc) => TimeZoneInfo
        .ConvertTimeFromUtc(DateTime.SpecifyKind(utc, DateTimeKind.Utc), Time.Provider.LocalTimeZone)
        .ToString("HH:mm", CultureInfo.InvariantCulture);

    private void ShowNextStart()
    {
        var texts = DataReaders.Cache.Require<LocaDataReader>();
        // Finds the earliest start among the runs that have not opened. MinBy gives null when
        // there are none, which selects the text without a time.
        var next = DataReaders.Cache.Require<ChallengesDataReader>().GetViewableChallenges()
            .Where(static run => run.ChallengePhase is ChallengePhase.Preview or ChallengePhase.NotVisibleYet)
            .MinBy(static run => run.SubmissionTimeUtc);
        _emptyText.Text = next is null
            ? texts.Tr("Home_Empty_Text")
            : texts.Tr("Home_Empty_Next", new Dictionary<string, object> { ["time"] = LocalTime(next.SubmissionTimeUtc) });
    }

    // Between its submission and its voting a design is in none of the lists.
    private void ShowSubmitted()
    {
        var challenges = DataReaders.Cache.Require<ChallengesDataReader>();
        var waiting = challenges.GetViewableChallengesForPhase(ChallengePhase.Submission)
            .Where(run => challenges.GetUserSubmissionForChallenge(run.ScheduleEventId) is not null)
            .ToList();
        _submitted.SetActive(waiting.Count > 0);
        // The text names the design whose voting starts first. With two designs going to a vote at
        // 18:00 and 20:00, it shows the first one's name, the count 2 and 18:00. With none, the
        // old text stays behind the hidden notice.
        if (waiting.MinBy(static run => run.VotingTimeUtc) is not { } first) return;

        var texts = DataReaders.Cache.Require<LocaDataReader>();
        _submittedText.Text = texts.Tr(waiting.Count == 1 ? "Home_Submitted" : "Home_SeveralSubmitted", new Dictionary<string, object>
        {
            ["name"] = ChallengeTexts.NameOf(first.ResourceRef.Get(), texts),
            ["count"] = waiting.Count,
            ["time"] = LocalTime(first.VotingTimeUtc),
        });
    }

    // A town that was not submitted in time has no card until its challenge opens again, which can take hours.
    private void ShowKept()
    {
        var challenges = DataReaders.Cache.Require<ChallengesDataReader>();
        var runs = challenges.GetViewableChallenges();
        // Looks for challenges in submission or voting with a saved design, merges several runs of
        // one challenge, and drops a challenge if any of its viewable runs takes a design, because
        // that run has a card. A challenge with one run in voting and another still open is
        // therefore not counted.
        var kept = runs
            .Where(static run => run.ChallengePhase is ChallengePhase.Submission or ChallengePhase.Voting && ChallengeTexts.HasSavedDesign(run.ResourceRef))
            .Select(static run => run.ResourceRef).Distinct()
            .Where(challenge => !runs.Any(run => run.ResourceRef == challenge && challenges.TakesDesign(run)))
            .ToList();
        _kept.SetActive(kept.Count > 0);
        if (kept.Count == 0) return;

        // A narrow window has room for only one of the two.
        _submitted.SetActive(false);
        var texts = DataReaders.Cache.Require<LocaDataReader>();
        _keptText.Text = texts.Tr(kept.Count == 1 ? "Home_Kept" : "Home_SeveralKept", new Dictionary<string, object>
        {
            ["name"] = ChallengeTexts.NameOf(kept[0].Get(), texts),
            ["count"] = kept.Count,
        });
    }
}
