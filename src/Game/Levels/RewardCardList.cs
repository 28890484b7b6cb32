using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;
using Korvex.Vantor.Meta.PlayerRewards.RewardLists.Data;

namespace Korvex.Vantor.Meta.PlayerRewards.RewardLists;

/// <summary>Shows one card for each level and scrolls to the player's; see <see cref="PlayerRewardsController"/>.</summary>
public sealed class RewardCardList : MultiTemplateOptimizedView<RewardEntryData>
{
    public override string SelectTemplate(RewardEntryData item) => item switch
    {
        { Level: 1 } => "Level1",
        { IsCurrentLevel: true } => "Current",
        { IsUnLocked: true } => "Accomplished",
        { IsLocked: true } => "Locked",
        _ => base.SelectTemplate(item),
    };
}
