using Korvex.Vantor.Core.ChallengeRequirements.Data;

namespace Korvex.Vantor.Core.ChallengeRequirements.Controllers;

/// <summary>A row of the diorama view's requirement panel.</summary>
public sealed class DioramaRequirementListItem : RequirementListItem
{
    public void Initialize(RequirementProgressInfo info, float delay) => InitializeRow(info, delay);
}
