using Korvex.Engine.Assets;

namespace Korvex.Vantor.Meta.Challenges.Config;

/// <summary>Which challenges the player gets to see, and for how long.</summary>
public sealed class ChallengesGlobalConfig : DataAsset
{
    [Authored] private float _daysToViewInPast = 7;
    [Authored] private float _daysToViewInAdvance = 1;
    [Authored] private float _refreshEverySeconds = 300;
    [Authored] private float _hideSecondsBeforeSubmissionEnds = 60;

    public float DaysToViewInPast => _daysToViewInPast;

    public float DaysToViewInAdvance => _daysToViewInAdvance;

    public float RefreshEverySeconds => _refreshEverySeconds;

    /// <summary>A challenge stops counting as open for designs this many seconds before voting opens.</summary>
    public float HideSecondsBeforeSubmissionEnds => _hideSecondsBeforeSubmissionEnds;
}
