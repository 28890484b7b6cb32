using Korvex.Engine.Assets;

namespace Korvex.Vantor.Utilities;

/// <summary>Finds data assets by their type. Not used by the game.</summary>
public static class ConfigAssetUtils
{
    /// <summary>All loaded assets of the type, whether referenced or not.</summary>
    public static IReadOnlyList<T> GetAll<T>()
        where T : DataAsset =>
        App.Assets.Loaded<T>();
}
