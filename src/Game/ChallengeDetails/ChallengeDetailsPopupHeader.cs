/*
 * Fills the popup's header for one challenge: texts and timer at once, the artwork when its
 * asynchronous load ends. The last resource shown is remembered so that a late picture can be
 * matched against it.
 */
using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Meta.Challenges.Utils;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.Header;

/// <summary>The challenge's picture, name and location, and the time left to submit.</summary>
public sealed class ChallengeDetailsPopupHeader : ChallengeDetailsPart
{
    [Authored] private Label _challengeTitle = null!;
    [Authored] private Label _challengeLocation = null!;
    [Authored] private RawImage _challengeArtwork = null!;
    [Authored] private TimerDisplay _timer = null!;

    private ChallengeResource? _shown;

    public void ShowChallengeHeader(ChallengeResource resource, ChallengeData challenge)
    {
        _shown = resource;
        SetChallengeTitle(resource, Texts);
        _challengeLocation.Text = ChallengeTexts.LocationOf(resource, Texts);
        var isOpen = challenge.ChallengePhase == ChallengePhase.Submission;
        // The target is set for an open challenge alone; in other phases the timer's object is
        // hidden below.
        if (isOpen) _timer.SetTargetDate(challenge.VotingTimeUtc);
        _timer.Owner.SetActive(isOpen);

        // Hides the picture of the previous challenge while the new one loads.
        _challengeArtwork.Enabled = false;
        TaskRunner.Start(ChallengeImageUtils.LoadChallengeSpriteAsync(resource), sprite =>
        {
            // The load may end after the popup is gone or shows another challenge, whose artwork
            // must not be replaced.
            if (IsDestroyed || _shown != resource) return;
            _challengeArtwork.Texture = sprite?.Texture;
            _challengeArtwork.Enabled = sprite is not null;
        });
    }

    public void SetChallengeTitle(ChallengeResource resource, LocaDataReader texts) => _challengeTitle.Text = ChallengeTexts.NameOf(resource, texts);
}
