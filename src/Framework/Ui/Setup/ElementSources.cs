namespace Korvex.Quendel.UI.UiSystem.Loading;

/// <summary>Defines where an element is loaded from. The source's type selects the loader.</summary>
public interface IUiElementSource;

/// <summary>An element in a scene that is loaded by name, and unloaded as soon as the element is taken out.</summary>
public sealed class SceneUiElementSource : IUiElementSource
{
    public string SceneName { get; set; } = "";
}

/// <summary>An element in a scene that stays loaded as long as the element lives.</summary>
public sealed class AddressableSceneSource : IUiElementSource
{
    /// <summary>The scene's address.</summary>
    public string AssetReference { get; set; } = "";
}

/// <summary>A template whose copies are the elements.</summary>
public sealed class AddressableTemplateSource : IUiElementSource
{
    /// <summary>The template's address.</summary>
    public string AssetReference { get; set; } = "";
}
