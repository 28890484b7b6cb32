/*
 * Holds the authored reference to a challenge's picture, null if unset, which ChallengeImageUtils
 * resolves to a sprite.
 */
using Korvex.Engine.Assets;

namespace Korvex.Vantor.Meta.Challenges.Config;

/// <summary>How the menu presents one challenge.</summary>
public sealed class ChallengeMetaConfig : DataAsset
{
    [Authored] private AssetReference? _presenterPictureAssetReference = null;

    public AssetReference? PresenterPictureAssetReference => _presenterPictureAssetReference;
}
