using System.Globalization;

namespace Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.TasksDisplay;

/// <summary>One requirement in the challenge details popup.</summary>
public sealed class ChallengeTaskRequirementListItem : Component
{
    [Authored] private Label _label = null!;
    [Authored] private Label _value = null!;

    public void SetRequirement(string description, int amount)
    {
        _label.Text = description;
        _value.Text = amount.ToString(CultureInfo.InvariantCulture);
    }
}
