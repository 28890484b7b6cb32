/*
 * Builds the list of prizes by instantiating, for each reward, the template that matches its
 * item's category. Init turns the authored lists into a dictionary and a set, and has to run
 * before ShowChallengeRewards; until then there are no templates and the list stays empty.
 */
using Korvex.Vantor.Global.User.Data;
using Korvex.Vantor.Meta.PlayerRewards.RewardLists.Items;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.RewardDisplay;

/// <summary>The challenge's prizes, each with the rating that wins it.</summary>
public sealed class ChallengeRewardDisplay : ChallengeDetailsPart
{
    [Authored] private SceneObject _rewardListContainer = null!;

    /// <summary>By item category. A reward of another category is left out.</summary>
    [Authored] private List<KeyToTemplate> _templates = [];

    /// <summary>Item ids.</summary>
    [Authored] private List<string> _resourcesNotToDisplay = [];

    private Dictionary<string, RewardListItem> _templatesByKey = [];
    private HashSet<Guid> _hiddenItems = [];

    public void Init()
    {
        // Throws if two templates share a key, so each category may be authored once.
        _templatesByKey = _templates.ToDictionary(static pair => pair.Key, static pair => pair.Template);
        // Throws on an id that is not a valid Guid.
        _hiddenItems = [.. _resourcesNotToDisplay.Select(Guid.Parse)];
    }

    public void ShowChallengeRewards(ChallengeResource resource)
    {
        // Removes the rows of the previous call, which would otherwise pile up.
        DestroyChildren(_rewardListContainer);
        Owner.SetActive(true);
        foreach (var reward in resource.ChallengeRewards ?? [])
        {
            // An entry without a reward, such as a bare rating, gets no row.
            if (reward.Reward is not { ResourceRef: var item, Quantity: var quantity }) continue;
            if (_hiddenItems.Contains(item.Guid) || !_templatesByKey.TryGetValue(item.Get().Category ?? "", out var template)) continue;
            Templates.Instantiate(template, _rewardListContainer).DisplayReward(new RewardData(item, quantity, reward.RatingRequirement));
        }
    }

    /// <summary>The template for the rewards of one item category.</summary>
    public sealed record KeyToTemplate
    {
        public string Key { get; init; } = "";

        public RewardListItem Template { get; init; } = null!;
    }
}
