namespace Korvex.Vantor.System.AssetLoading;

/// <summary>Labels under which groups of assets are loaded together.</summary>
public static class AddressableLabelConstants
{
    /// <summary>The configurations of nature props.</summary>
    public const string PROP_CONFIG = "PropConfig";
}
