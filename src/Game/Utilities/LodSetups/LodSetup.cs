namespace Korvex.Utilities.LodSetups;

/// <summary>Levels of detail that an authoring tool applies to a list of assets.</summary>
public sealed class LodSetup : Component
{
    [Authored] public List<SceneObject> Assets = [];
    [Authored] public bool ClearListOnSet = true;
    [Authored] public bool SaveTemplates = true;
    [Authored] public List<LodDef> LodEndDefinitions = [];
    [Authored] public bool CullInfinityLod;
}
