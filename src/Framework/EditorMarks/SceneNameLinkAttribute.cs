namespace Korvex.Quendel.EditorExtensions.Attributes;

/// <summary>The field holds a scene's name. Not used by the game.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SceneNameLinkAttribute(bool checkBuildSettings = true) : Attribute
{
    /// <summary>Whether the scene must also be in the project's scene list.</summary>
    public bool CheckBuildSettings { get; set; } = checkBuildSettings;
}
