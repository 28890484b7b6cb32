/*
 * Splits a key list into batches and works through them from the per-frame update. Load fills the
 * queue and registers the loader with the update provider; each Update then either waits for the
 * running batch, starts the next one or, once the queue is empty, finishes. Loaded assets gather
 * in one shared list that goes to the callback at the end, so an instance serves one load at a
 * time.
 */
using System.Diagnostics;

namespace Korvex.Vantor.System.AssetLoading;

/// <summary>Loads a long list of assets in small batches, at most one per frame, to avoid frame stalls.</summary>
/// <param name="logLabel">Names the list in the log.</param>
public sealed class BatchedAssetLoader<T>(string logLabel) : IUpdateable
    where T : class
{
    private const int MAX_BATCH_SIZE = 20;

    private readonly ILogger _logger = LoggerProvider.Get<BatchedAssetLoader<T>>();
    private readonly Queue<List<object>> _queue = [];
    private readonly List<T> _result = [];
    private readonly Stopwatch _stopwatch = new();

    private IUpdateProvider? _updateProvider;
    private Action<List<T>>? _onFinishedCallback;
    private bool _isLoading;
    private bool _isWaitingForLoad;
    private int _keysCount;

    private IUpdateProvider UpdateProvider => _updateProvider ??= QuendelContainer.Get<IUpdateProvider>();

    /// <summary>
    /// The callback is always invoked, in a later frame, with the assets that loaded. The list is cleared when it returns.
    /// </summary>
    public void Load(List<object> keys, Action<List<T>>? callback)
    {
        if (_isLoading) throw new InvalidOperationException("Cannot batch load while loading is still happening");
        // Resolved before any state changes, so a failing lookup leaves the loader idle and
        // usable.
        var updateProvider = UpdateProvider;
        _stopwatch.Restart();
        _keysCount = keys.Count;
        _logger.Info("[LOADING] Starting to load {0} '{1}'...", _keysCount, logLabel);
        // 45 keys give batches of 20, 20 and 5; an empty list gives none, and the first Update
        // finishes at once.
        for (var start = 0; start < keys.Count; start += MAX_BATCH_SIZE)
            _queue.Enqueue(keys.GetRange(start, Math.Min(MAX_BATCH_SIZE, keys.Count - start)));
        _onFinishedCallback = callback;
        updateProvider.Register(this);
        _isLoading = true;
    }

    public void Update()
    {
        if (_isWaitingForLoad) return;
        if (!_queue.TryDequeue(out var batch))
        {
            StopLoading();
            return;
        }

        // Set before the request, because its callback may run synchronously; set afterwards, the
        // flag would stay true and stall the queue.
        _isWaitingForLoad = true;
        var stopwatch = Stopwatch.StartNew();
        Assets.LoadAssetList<T>(batch, assets => OnBatchLoaded(batch.Count, assets, stopwatch.Elapsed));
    }

    private void OnBatchLoaded(int keysCount, List<T>? assets, TimeSpan elapsed)
    {
        _isWaitingForLoad = false;
        // A failed batch is logged and skipped, and the next Update goes on with the following
        // one.
        if (assets is null)
        {
            _logger.Error("[LOADING] Failed to load part of '{0}' batch, {1} assets were not loaded (took {2})...", logLabel, keysCount, elapsed);
            return;
        }

        _result.AddRange(assets);
        _logger.Info("[LOADING] Loaded part of '{0}' batch, {1} items (took {2})...", logLabel, assets.Count, elapsed);
    }

    private void StopLoading()
    {
        _logger.Info("[LOADING] Finished batch loading for {0} '{1}', took: {2}", _keysCount, logLabel, _stopwatch.Elapsed);
        UpdateProvider.Deregister(this);
        // The loading flag is still set here, so calling Load on this instance from within the
        // callback throws.
        _onFinishedCallback?.Invoke(_result);
        _onFinishedCallback = null;
        _result.Clear();
        _isLoading = false;
    }
}
