namespace Korvex.Quendel.EditorExtensions.Attributes;

/// <summary>The field holds a scene's name.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class SceneNameLinkAttribute(bool checkBuildSettings = true) : Attribute
{
    /// <summary>The scene has to be in the project's list too.</summary>
    public bool CheckBuildSettings { get; set; } = checkBuildSettings;
}
