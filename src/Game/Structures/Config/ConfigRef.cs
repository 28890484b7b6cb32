namespace Korvex.Vantor.Core.ConfigRefs;

/// <summary>References a config asset by its id string.</summary>
public readonly record struct ConfigRef(string? AssetId)
{
    /// <summary>No selection.</summary>
    public static ConfigRef Empty => default;

    public bool IsValid => !string.IsNullOrEmpty(AssetId);
}
