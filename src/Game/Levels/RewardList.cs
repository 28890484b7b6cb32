using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;
using Korvex.Vantor.Global.User.Data;

namespace Korvex.Vantor.Meta.PlayerRewards.RewardLists;

/// <summary>A list of rewards. Its template keys are the categories of the items.</summary>
public sealed class RewardList : MultiTemplateOptimizedView<RewardData>
{
    public override string SelectTemplate(RewardData item) => item.ResourceRef.Get().Category ?? "";
}
