using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.Core;

namespace Korvex.Quendel.UI.UiSystem.Loading;

/// <summary>Brings elements of one kind of source into being and takes them away. One loader serves many loads at a time.</summary>
public interface IUiElementLoader
{
    /// <summary>The element lies under the root, switched off.</summary>
    Task<UiElement> LoadElement(UiElementDefinition element, Transform root);

    Type SourceType { get; }

    void UnloadElement(UiElement element);
}
