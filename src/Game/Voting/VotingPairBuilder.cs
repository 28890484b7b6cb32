/*
 * Turns the backend's submissions into the pairs of one voting session. Build copies the
 * submissions, lets TryFill add generated designs when there are too few, and cuts the list into
 * pairs. The two spare lists belong to the latest Build call: Draw removes what it hands out, and
 * the rest serves TakeSpareDesign when a picture fails to load later. A generated design has no
 * user id, so it adds no vote for or against anyone.
 */
using System.Globalization;
using Korvex.Vantor.Meta.Voting.Data;
using Korvex.Vantor.Utilities.RandomProvider;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Fake;
using Vantor.Common.Challenge.Model;

namespace Korvex.Vantor.Meta.Voting.Services;

/// <summary>Pairs the designs of a session in the backend's order, and fills the gaps with fallback images and fake players.</summary>
public sealed class VotingPairBuilder(IRandomProvider random)
{
    private const string TooFewImagesMessage =
        "Insufficient Fallback Images available for Vote Options in challenge {0}! Available {1} but {2} are needed. ";

    private static readonly ILogger _logger = LoggerProvider.Get<VotingPairBuilder>();

    private List<string> _spareImages = [];
    private List<string> _spareNames = [];

    /// <summary>Empty when the gaps cannot be filled.</summary>
    public List<VotingChoiceData> Build(ChallengeResource challenge, IReadOnlyList<ChallengeSubmissionDto> entries, int pairCount)
    {
        var designs = entries.Select(static entry => new VotingSubmissionData(entry.UserId, entry.UserName ?? "", entry.Screenshot ?? "")).ToList();
        // Copied, because Draw removes entries and the challenge's own list must keep them.
        _spareImages = [.. challenge.FallbackImages ?? []];
        _spareNames = [.. Balancing.GetAll<FakeUserResource>().Select(static user => user.Name ?? "")];

        var needed = 2 * pairCount;
        if (designs.Count < needed)
        {
            _logger.Debug(
                "Received {0} submissions for challenge {1}, needed are {2}. Filling with fallback images.", designs.Count, challenge.Name, needed);
            if (!TryFill(challenge, designs, needed - designs.Count)) return [];
        }
        else
        {
            _logger.Debug("Received {0} submissions for challenge {1}, needed are {2}.", designs.Count, challenge.Name, needed);
        }

        // Surplus submissions are dropped: with 5 pairs and 12 entries, the first 10 are shown.
        var shown = designs.GetRange(0, needed);
        // Keeps TakeSpareDesign from repeating a picture or name already on show, for instance
        // when a fallback image is listed twice or a player's name equals a fake one.
        _spareImages.RemoveAll(url => shown.Exists(design => design.ImageUrl == url));
        _spareNames.RemoveAll(name => shown.Exists(design => design.UserName == name));
        return [.. shown.Chunk(2).Select(static pair => new VotingChoiceData { LeftSubmissionData = pair[0], RightSubmissionData = pair[1] })];
    }

    /// <summary>A fallback design that the last built pairs do not show; null when none is left.</summary>
    public VotingSubmissionData? TakeSpareDesign() =>
        _spareImages.Count > 0 && _spareNames.Count > 0 ? new VotingSubmissionData(null, Draw(_spareNames), Draw(_spareImages)) : null;

    private bool TryFill(ChallengeResource challenge, List<VotingSubmissionData> designs, int missing)
    {
        if (_spareImages.Count < missing)
        {
            var available = challenge.FallbackImages?.Count.ToString(CultureInfo.InvariantCulture) ?? "none (null)";
            if (designs.Count == 0)
            {
                _logger.Error(TooFewImagesMessage + "Also no user images were found as a second fallback.", challenge.Id, available, missing);
                return false;
            }

            _logger.Warn(TooFewImagesMessage + "Filling up with user images.", challenge.Id, available, missing);
            // Cycles through the submitted pictures until there are just enough: with 3 designs, 7
            // missing and 4 fallback images, it adds the pictures of designs 0, 1 and 2.
            for (var i = 0; _spareImages.Count < missing; i++) _spareImages.Add(designs[i % designs.Count].ImageUrl);
        }

        // Names have no second source, so a shortage makes Build return no pairs.
        if (_spareNames.Count < missing)
        {
            _logger.Error("Insufficient FakeUsers available for Fallback Vote Options! Available {0} but {1} are needed", _spareNames.Count, missing);
            return false;
        }

        var images = Enumerable.Range(0, missing).Select(_ => Draw(_spareImages)).ToList();
        designs.AddRange(images.Select(image => new VotingSubmissionData(null, Draw(_spareNames), image)));
        return true;
    }

    /// <summary>
    /// Needs a non-empty list, which both callers ensure by checking the counts first.
    /// </summary>
    private string Draw(List<string> candidates)
    {
        var index = random.Range(0, candidates.Count);
        var drawn = candidates[index];
        candidates.RemoveAt(index);
        return drawn;
    }
}
