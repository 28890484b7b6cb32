using Korvex.Engine.Assets;
using Korvex.Vantor.Core.Scenario.Data;

namespace Korvex.Vantor.Core.Cameras.Config;

/// <summary>Default camera settings for a new, empty challenge.</summary>
public sealed class DefaultCameraGlobalConfig : DataAsset
{
    [Authored] private ChallengeCameraSettings _defaultCameraChallengeSettings = new();

    public ChallengeCameraSettings DefaultCameraChallengeSettings => _defaultCameraChallengeSettings;
}
