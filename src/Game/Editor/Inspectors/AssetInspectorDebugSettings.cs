using System.Text.RegularExpressions;

namespace Korvex.Utilities.AssetInspectors;

/// <summary>Draws the inspected asset with a debug shader. The channels on offer are read from that shader's property attribute.</summary>
public sealed partial class AssetInspectorDebugSettings : Component
{
    [Authored] private Dropdown _debugOptionsDropdown = null!;
    [Authored] private Shader _debugShader = null!;
    [Authored] private string _shaderPropertyName = "_Show";

    /// <summary>The asset's material copies with their own shaders; null until the asset is first changed.</summary>
    private List<(Material Material, Shader Shader)>? _previousShaders;

    public void InitializeShaderDropdown()
    {
        if (_debugShader.Find(_shaderPropertyName) is not { } property)
        {
            EngineLog.Error("Property Index not found!");
        }
        else if (property.Attributes is not [var attribute, ..])
        {
            EngineLog.Error("Property Attributes not found!");
        }
        else if (KeywordEnum().Match(attribute) is not { Success: true } match)
        {
            EngineLog.Error("Regex did not match!");
        }
        else
        {
            _debugOptionsDropdown.ClearOptions();
            _debugOptionsDropdown.AddOptions(["None", .. match.Groups["keyword"].Captures.Select(static capture => capture.Value)]);
        }
    }

    /// <param name="index">0 restores the asset's own shaders.</param>
    public void DebugSettingChanged(int index)
    {
        if (AssetInspectorSettings.CurrentAssetObject is not { } asset) return;

        _previousShaders ??= CopyMaterials(asset);
        foreach (var (material, ownShader) in _previousShaders)
        {
            if (index > 0) material.Values.SetFloat(_shaderPropertyName, index - 1);
            material.Shader = index > 0 ? _debugShader : ownShader;
        }
    }

    public void AssetChanged(object? sender, SceneObject asset)
    {
        _previousShaders = null;
        _debugOptionsDropdown.SetValueWithoutNotify(0);
        DebugSettingChanged(0);
    }

    protected override void OnCreated()
    {
        InitializeShaderDropdown();
        Find.First<AssetInspectorAssetSelector>()?.AssetChanged += AssetChanged;
        _debugOptionsDropdown.OnValueChanged.AddListener(DebugSettingChanged);
    }

    /// <summary>Without copies the ground and every other user of a shared material would change too.</summary>
    private static List<(Material, Shader)> CopyMaterials(SceneObject asset)
    {
        var all = new List<(Material, Shader)>();
        foreach (var renderer in asset.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
        {
            Material[] copies = [.. Enumerable.Range(0, renderer.Mesh?.Parts.Length ?? 0).Select(part => new Material(renderer.MaterialOf(part)))];
            renderer.SetMaterials(copies);
            all.AddRange(copies.Select(static copy => (copy, copy.Shader)));
        }

        return all;
    }

    [GeneratedRegex(@"KeywordEnum\(((?<keyword>[^,]+),?)*\)")]
    private static partial Regex KeywordEnum();
}
