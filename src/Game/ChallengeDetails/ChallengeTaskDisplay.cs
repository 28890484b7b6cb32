/*
 * Describes what the challenge asks the player to build. ShowChallengeTasks rebuilds the rows from
 * the structure requirements first and the tag requirements second, and AddRow also switches off
 * the free-choice notice, so the notice survives when neither list yields a row.
 */
using Korvex.Vantor.Global.Challenge.Utils;
using Korvex.Vantor.Meta.Challenges.Utils;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.TasksDisplay;

/// <summary>The challenge's description and a row for each kind of building that it asks for.</summary>
public sealed class ChallengeTaskDisplay : ChallengeDetailsPart
{
    [Authored] private Label _description = null!;

    /// <summary>The minimum number of buildings, which gets no row.</summary>
    [Authored] private Label _total = null!;

    [Authored] private SceneObject _requirementListContainer = null!;
    [Authored] private ChallengeTaskRequirementListItem _requirementTemplate = null!;

    /// <summary>Shown when there are no rows.</summary>
    [Authored] private SceneObject _freeChoice = null!;

    public void ShowChallengeTasks(ChallengeResource resource)
    {
        Owner.SetActive(true);
        _description.Text = ChallengeTexts.DescriptionOf(resource, Texts);
        var requirements = resource.ChallengeRequirements;
        // A minimum of 5 gives a text with count 5. A minimum of 1 or less, or no requirements at
        // all, clears the label, so no total of an earlier challenge remains.
        _total.Text = requirements is { MinTotalStructuresAmount: > 1 and var total }
            ? Texts.Tr("Details_Total", new Dictionary<string, object> { ["count"] = total })
            : "";

        DestroyChildren(_requirementListContainer);
        // Must precede the loops, since the first AddRow turns it off again. A challenge with
        // nothing but a total keeps it on.
        _freeChoice.SetActive(true);
        foreach (var requirement in requirements?.ChallengeStructureRequirement ?? [])
            AddRow(ChallengeRequirementTextUtils.GetLocalizedStructureRequirement(requirement, Texts), requirement.Amount);
        foreach (var requirement in requirements?.ChallengeTagRequirements ?? [])
            AddRow(ChallengeRequirementTextUtils.GetLocalizedTagRequirement(requirement, Texts), requirement.Amount);
    }

    private void AddRow(string description, int amount)
    {
        _freeChoice.SetActive(false);
        Templates.Instantiate(_requirementTemplate, _requirementListContainer).SetRequirement(description, amount);
    }
}
