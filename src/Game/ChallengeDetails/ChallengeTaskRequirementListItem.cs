using System.Globalization;

namespace Korvex.Vantor.Meta.Challenges.DetailsPopup.DisplayElements.TasksDisplay;

/// <summary>A row of <see cref="ChallengeTaskDisplay"/>: how many buildings of a kind the challenge asks for.</summary>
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
