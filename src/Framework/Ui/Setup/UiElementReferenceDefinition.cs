using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>Whether a state shares an element with other states or has one of its own.</summary>
public enum UiElementReferenceType
{
    Shared = 0,
    Embedded = 1,
}

/// <summary>The element that a state shows at one place of its list, and whether it shares it with other states.</summary>
public sealed class UiElementReferenceDefinition
{
    public UiElementDefinition Element { get; set; } = null!;

    public UiElementReferenceType ReferenceType { get; set; }

    /// <summary>For authoring tools; the game uses the substates.</summary>
    public UiVisibility InitialVisibility { get; set; } = UiVisibility.Visible;
}
