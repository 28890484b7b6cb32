using Korvex.Engine.Assets;

namespace Korvex.Vantor.Startup;

/// <summary>Settings of the <see cref="InternetConnectivityListener"/>.</summary>
public sealed class InternetConnectivityConfig : DataAsset
{
    [Authored] private float _maxInternetNotReachableTime = 3;

    /// <summary>Seconds without a connection before start-up shows its warning.</summary>
    public float MaxInternetNotReachableTime => _maxInternetNotReachableTime;
}
