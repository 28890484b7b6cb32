using Korvex.Vantor.Global.Challenge.Data;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;

namespace Korvex.Vantor.Meta.Challenges.DisplayElements;

/// <summary>
/// One of the home screen's rows of challenge cards. If the list has a template "wide", the first card uses it to fill the room
/// that few cards leave.
/// </summary>
public sealed class ChallengeDisplayList : MultiTemplateOptimizedView<ChallengeDisplayData>
{
    private const string Wide = "wide";

    /// <summary>The part of the viewport behind the last card's right edge.</summary>
    [Authored] private float _endMargin = 0;

    /// <summary>With less room the wide card's picture and text would be too narrow.</summary>
    [Authored] private float _minWideWidth = 900;

    private float FirstCardRoom => Viewport.Size.X - _endMargin - (Count - 1) * Parameters.CachedTemplates.GetAt(0).Value.Size.X;

    public override string SelectTemplate(ChallengeDisplayData item) =>
        Parameters.CachedTemplates.ContainsKey(Wide) && ReferenceEquals(item, Data[0]) && FirstCardRoom >= _minWideWidth
            ? Wide
            : base.SelectTemplate(item);

    protected override void OnStarted()
    {
        base.OnStarted();
        ViewportSizeChanged += () => SetItems(Data);
    }

    protected override void UpdateViewsHolder(SimpleBaseVh<ChallengeDisplayData> newOrRecycled)
    {
        if (SelectTemplate(Data[newOrRecycled.ItemIndex]) == Wide) newOrRecycled.Root.SizeDelta = newOrRecycled.Root.SizeDelta with { X = FirstCardRoom };
        base.UpdateViewsHolder(newOrRecycled);
    }
}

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
