using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Loading;

/// <summary>Loads and unloads elements for one type of source. A loader must support concurrent loads.</summary>
public interface IUiElementLoader
{
    /// <summary>Returns the element inactive and parented to the root.</summary>
    Task<UiElement> LoadElement(UiElementDefinition element, Transform root);

    Type SourceType { get; }

    void UnloadElement(UiElement element);
}
