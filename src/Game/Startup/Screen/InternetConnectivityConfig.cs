using Korvex.Engine.Assets;

namespace Korvex.Vantor.Startup;

/// <summary>How long start-up waits for a lost connection before it warns the player.</summary>
public sealed class InternetConnectivityConfig : DataAsset
{
    [Authored] private float _maxInternetNotReachableTime = 3;

    /// <summary>Seconds without a connection before start-up shows its warning.</summary>
    public float MaxInternetNotReachableTime => _maxInternetNotReachableTime;
}
