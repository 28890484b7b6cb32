using System.Net.NetworkInformation;

namespace Korvex.Engine.Devices;

/// <summary>Keeps <see cref="DeviceProfile.Reachability"/> in sync with the machine's network interfaces.</summary>
public sealed class NetworkWatch : IDisposable
{
    private readonly DeviceProfile _device;

    public NetworkWatch(DeviceProfile device)
    {
        _device = device;
        NetworkChange.NetworkAvailabilityChanged += OnAvailabilityChanged;
        SetAvailable(NetworkInterface.GetIsNetworkAvailable());
    }

    public void Dispose() => NetworkChange.NetworkAvailabilityChanged -= OnAvailabilityChanged;

    // Called on a pool thread; writing the enum is atomic.
    private void OnAvailabilityChanged(object? sender, NetworkAvailabilityEventArgs e) => SetAvailable(e.IsAvailable);

    private void SetAvailable(bool isAvailable) => _device.Reachability = isAvailable ? Reachability.LocalNetwork : Reachability.None;
}
