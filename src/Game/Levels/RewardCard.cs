using Korvex.Engine.Animation;
using Korvex.Quendel.UI.TextTools;
using Korvex.Quendel.UI.Widgets;
using Korvex.Vantor.Global.Loca.Data;
using Korvex.Vantor.Global.UI.MultiTemplateOptimizedView;
using Korvex.Vantor.Meta.PlayerRewards.RewardLists.Data;
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Meta.PlayerRewards.RewardLists.Items;

/// <summary>A level's card: its number, the experience it needs and its rewards.</summary>
public sealed class RewardCard : MultiTemplateListItem<RewardEntryData>
{
    [Authored] private Label _title = null!;
    [Authored] private TextFormatHandler _value = null!;
    [Authored] private RewardList _rewardList = null!;
    [Authored] private Animator _animator = null!;
    [Authored] private AnimatedToggle _toggle = null!;

    public override void OnUiUpdate(RewardEntryData item)
    {
        var texts = DataReaders.Cache.Require<LocaDataReader>();
        _animator.SetTrigger(AnimatorHashUtils.SetInactive);
        _toggle.IsOn = false;
        _title.Text = $"{texts.Tr("Levels_Level", "Level")} {item.Level}";
        _value.SetFormattedText(texts.ThousandSeparator(item.NeededSubmissionValue));

        // A list that has not initialized yet keeps its items until it has.
        _rewardList.SetItems(item.Rewards);
    }
}

/// <summary>A card with fixed content, for the first level, which has no requirement and no rewards.</summary>
public sealed class EmptyRewardCard : MultiTemplateListItem<RewardEntryData>
{
    public override void OnUiUpdate(RewardEntryData item)
    {
    }
}
