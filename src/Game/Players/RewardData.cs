using Nimbral.Common.Balancing.Model.Item;

namespace Korvex.Vantor.Global.User.Data;

/// <summary>An item that the player gets. Rewards of the same item count as equal, whatever their amounts.</summary>
/// <param name="RewardRatingRequirement">The rating that a design needs for it; null for the reward of a level.</param>
public readonly record struct RewardData(ResourceRef<ItemResource> ResourceRef, int Quantity, int? RewardRatingRequirement = null)
{
    public bool Equals(RewardData other) => ResourceRef == other.ResourceRef;

    public override int GetHashCode() => ResourceRef.GetHashCode();
}
