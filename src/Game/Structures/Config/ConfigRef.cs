namespace Korvex.Vantor.Core.ConfigRefs;

/// <summary>Names a configuration asset by its id text.</summary>
public readonly record struct ConfigRef(string? AssetId)
{
    /// <summary>No selection.</summary>
    public static ConfigRef Empty => default;

    public bool IsValid => !string.IsNullOrEmpty(AssetId);
}
