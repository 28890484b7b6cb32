using Korvex.Engine.Assets;

namespace Korvex.Utilities.AssetGroups.Config;

/// <summary>The assets that the asset inspector offers, by category.</summary>
public sealed class AssetGroupConfig : DataAsset
{
    [field: Authored] public List<AssetGroupCategory> AssetCategories { get; private set; } = [];

    [field: Authored] public string AssetCategoryToAdd { get; private set; } = "";
}

/// <summary>One entry of the asset inspector's category list.</summary>
public sealed class AssetGroupCategory
{
    /// <summary>When empty, <see cref="CategoryName"/> is shown.</summary>
    public string? DisplayName { get; set; }

    public string CategoryName { get; set; } = "";

    public string Guid { get; set; } = "";

    public List<AddressableAsset> Addresses { get; set; } = [];
}

/// <summary>An asset that can be inspected. Only the address is needed to load it.</summary>
public sealed class AddressableAsset : IComparable<AddressableAsset>
{
    public string address = "";
    public string assetPath = "";
    public string guid = "";

    public int CompareTo(AddressableAsset? other) => StringComparer.CurrentCulture.Compare(address, other?.address);
}
