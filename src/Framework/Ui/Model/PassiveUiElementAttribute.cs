namespace Korvex.Quendel.UI.UiSystem.Core;

/// <summary>
/// Marks an element that only informs, such as a toast. Showing or hiding it by its class accepts no input lock, and a change of
/// substate leaves it as it is.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PassiveUiElementAttribute : Attribute
{
    internal static bool IsOn(Type elementType) => IsDefined(elementType, typeof(PassiveUiElementAttribute));
}
