namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>Elements that are shown on their own, above all states.</summary>
public sealed class UiStatelessElementsStack : UiStack<UiElement>;
