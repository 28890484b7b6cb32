namespace Korvex.Library.Dtos.Assets.Models;

/// <summary>What kind of file an <see cref="AssetInfoData"/> describes. Not used by the game.</summary>
public enum AssetInfoType : byte
{
    Unknown = 0,
    Asset = 1,
    Balancing = 2,
    Loca = 3,
}
