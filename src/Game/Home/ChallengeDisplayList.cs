using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;

namespace Korvex.Vantor.Meta.Challenges.DisplayElements;

/// <summary>One of the home screen's rows of challenge cards.</summary>
public sealed class ChallengeDisplayList : MultiTemplateOptimizedView<ChallengeDisplayData>;

/// <summary>The model of a challenge card, with the action for a click on it.</summary>
public sealed class ChallengeDisplayData(ChallengeData? challengeData, Action<ChallengeData>? callback)
{
    public ChallengeDisplayData()
        : this(null, null)
    {
    }

    public ChallengeData? ChallengeData { get; } = challengeData;

    public Action<ChallengeData>? Callback { get; } = callback;
}
