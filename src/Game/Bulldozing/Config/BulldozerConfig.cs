using Korvex.Engine.Assets;

namespace Korvex.Vantor.Core.Bulldozing.Config;

/// <summary>The kinds of content that a bulldozer can remove.</summary>
[Flags]
public enum BulldozingTypes
{
    None = 0,
    Structures = 1,
    Roads = 2,
    Nature = 4,
}

/// <summary>One bulldozer of the build menu.</summary>
public sealed class BulldozerConfig : DataAsset
{
    [Authored] private AssetReference _bulldozerIcon = new();
    [Authored] private string _locaId = "";
    [Authored] private BulldozingTypes _bulldoze;

    public AssetReference BulldozerIcon => _bulldozerIcon;

    public string LocaId => _locaId;

    public BulldozingTypes Bulldoze => _bulldoze;
}
