/*
 * Resolves a challenge's picture in two loads: the asset id leads to a ChallengeMetaConfig, whose
 * reference leads to the sprite. Each step that finds nothing logs its cause and yields null, so
 * callers must handle null.
 */
using Korvex.Vantor.Meta.Challenges.Config;
using Korvex.Vantor.System.AssetLoading;
using Vantor.Common.Balancing.Model.Challenge;

namespace Korvex.Vantor.Meta.Challenges.Utils;

/// <summary>Finds the picture that presents a challenge.</summary>
public static class ChallengeImageUtils
{
    private static readonly ILogger _logger = LoggerProvider.Get(typeof(ChallengeImageUtils));

    /// <summary>Null, with a log line, when the challenge has no picture.</summary>
    public static async Task<Sprite?> LoadChallengeSpriteAsync(ChallengeResource challengeResource)
    {
        var name = challengeResource.Name;
        // Covers both a missing config reference and a missing asset id.
        if (challengeResource.ChallengeMetaConfig?.AssetId is not { } assetId)
        {
            _logger.Warn("Missing ChallengeMetaConfig for challenge {0}", name);
            return null;
        }

        if (await Assets.LoadAssetAsync<ChallengeMetaConfig>(assetId) is not { } config)
        {
            _logger.Error("ChallengeMetaConfig {0} for challenge {1} could not be found", assetId, name);
            return null;
        }

        // A reference can exist with an empty guid, which counts as no picture and is caught
        // before the load.
        if (config.PresenterPictureAssetReference is not { AssetGuid.Length: > 0 } picture)
        {
            _logger.Warn("Missing PresenterPictureAssetReference in ChallengeMetaConfig {0} for challenge {1}", assetId, name);
            return null;
        }

        var sprite = await Assets.LoadAssetAsync<Sprite>(picture.RuntimeKey);
        // The null is logged here but still returned, like the earlier exits.
        if (sprite is null)
            _logger.Error("PresenterPicture {0} in ChallengeMetaConfig {1} for challenge {2} could not be found", picture.RuntimeKey, assetId, name);
        return sprite;
    }
}
