namespace Korvex.Quendel.UI.UiSystem.Visual;

/// <summary>Whether an element or a state is shown. It changes at the end of a transition.</summary>
public enum UiVisibility
{
    Hidden = 0,
    Visible = 1,
}
