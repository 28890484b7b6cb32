/*
 * Fills a fixed set of cards with the top submissions, each card appearing when its own screenshot
 * has loaded. Every public method goes through Clear, which hides the cards, sets the status and
 * raises the version that outdated callbacks are checked against.
 */
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.UI;
using Korvex.Vantor.Meta.MessageInbox.DisplayElements;
using Korvex.Vantor.System.TextureCaching;

namespace Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.TopSubmissionDisplay;

/// <summary>The best designs of a finished challenge, as many as there are cards.</summary>
public sealed class TopSubmissionDisplay : ChallengeDetailsPart
{
    private static readonly ILogger _logger = LoggerProvider.Get<TopSubmissionDisplay>();

    [Authored] private List<TopRatedChallengeDisplay> _topRatedChallenges = [];
    [Authored] private ListStatusView _status = null!;

    /// <summary>Changes with the list, so that late pictures of an earlier one are dropped.</summary>
    private int _version;

    /// <summary>The state while the designs are requested.</summary>
    public void ShowEmpty() => Clear(ListStatus.Loading);

    public void ShowFailure() => Clear(ListStatus.Failed);

    public void ShowTopSubmissions(IList<TopSubmissionData> submissions, ITextureCache textureCache)
    {
        Clear(submissions.Count > 0 ? ListStatus.Loading : ListStatus.Empty);
        // Captured after Clear has raised the version, so the callbacks below carry the number of
        // this list.
        var version = _version;
        // Equals the number of requests, as Zip stops at the shorter list: 5 submissions and 3
        // cards give 3. The callbacks share this counter.
        var pending = Math.Min(submissions.Count, _topRatedChallenges.Count);
        foreach (var (submission, card) in submissions.Zip(_topRatedChallenges))
        {
            TaskRunner.Start(textureCache.GetAsync(submission.Screenshot), result =>
            {
                if (IsDestroyed || version != _version) return;
                pending--;
                if (result.Texture is { } picture)
                {
                    // The first picture ends the loading state; the others join as they arrive.
                    _status.Show(ListStatus.None);
                    card.Show();
                    card.Initialize(submission, picture);
                    return;
                }

                _logger.Error("Error loading top rated display: {0}", result.Error);
                // Failure is shown once the last request has ended without any picture. If one had
                // loaded, the status would no longer be Loading.
                if (pending == 0 && _status.Status == ListStatus.Loading) _status.Show(ListStatus.Failed);
            });
        }
    }

    private void Clear(ListStatus status)
    {
        _version++;
        foreach (var card in _topRatedChallenges)
        {
            card.Reset();
            card.Hide();
        }

        _status.Show(status);
        Owner.SetActive(true);
    }
}
