using Korvex.Vantor.System.AssetLoading;

namespace Korvex.Vantor.Core.Brushing.Shared;

/// <summary>
/// Loads assets that many callers ask for, such as the config shared by a thousand trees: one request per key, whose result goes
/// to all of them in order. No callback is invoked after disposal.
/// </summary>
internal sealed class AssetRequests<T> : IDisposable
    where T : class
{
    private readonly Dictionary<string, List<Action<T?>>> _waiting = [];

    /// <summary>The callback is synchronous for a loaded asset, and receives null if loading fails.</summary>
    public void Load(string key, Action<T?> onLoaded)
    {
        if (_waiting.TryGetValue(key, out var callbacks))
        {
            callbacks.Add(onLoaded);
        }
        else if (Assets.GetFromCache<T>(key) is { } cached)
        {
            onLoaded(cached);
        }
        else
        {
            _waiting.Add(key, [onLoaded]);
            Assets.LoadAsset<T>(key, asset => Deliver(key, asset));
        }
    }

    public void Dispose() => _waiting.Clear();

    private void Deliver(string key, T? asset)
    {
        if (!_waiting.Remove(key, out var callbacks)) return;
        foreach (var callback in callbacks) callback(asset);
    }
}
