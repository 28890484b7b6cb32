namespace Korvex.Library.Metrics;

/// <summary>Holds the batches that wait to be sent. Only one may be in flight until its outcome is reported.</summary>
public abstract class MetricsStorage
{
    private static readonly Lock _lock = new();

    private bool _isProcessingNextMetrics;

    /// <summary>True when the batches are lost as the program ends.</summary>
    public abstract bool IsVolatileStorage { get; }

    public bool HasMetrics()
    {
        lock (_lock) return HasMetricsImpl();
    }

    /// <summary>Null when no batch is stored.</summary>
    public string[]? GetNextMetricsToProcess()
    {
        lock (_lock)
        {
            if (_isProcessingNextMetrics) throw new NotSupportedException("Can't process metrics while others are being processed");
            var batch = GetNextMetricsToProcessImpl();
            _isProcessingNextMetrics = batch is not null;
            return batch;
        }
    }

    public void OnSendDataSuccess()
    {
        lock (_lock)
        {
            if (_isProcessingNextMetrics) OnSendDataSuccessImpl();
            _isProcessingNextMetrics = false;
        }
    }

    public void OnSendDataError()
    {
        lock (_lock)
        {
            if (_isProcessingNextMetrics) OnSendDataErrorImpl();
            _isProcessingNextMetrics = false;
        }
    }

    public void Save(string[] batch)
    {
        lock (_lock) SaveImpl(batch);
    }

    protected abstract bool HasMetricsImpl();

    protected abstract string[]? GetNextMetricsToProcessImpl();

    protected abstract void OnSendDataSuccessImpl();

    protected abstract void OnSendDataErrorImpl();

    protected abstract void SaveImpl(string[] batch);
}

/// <summary>Keeps batches in memory, oldest first, without a limit.</summary>
public sealed class MetricsMemoryStorage : MetricsStorage
{
    private readonly Queue<string[]> _metrics = new();

    public override bool IsVolatileStorage => true;

    protected override bool HasMetricsImpl() => _metrics.Count > 0;

    protected override string[]? GetNextMetricsToProcessImpl() => _metrics.TryDequeue(out var batch) ? batch : null;

    protected override void OnSendDataSuccessImpl()
    {
    }

    protected override void OnSendDataErrorImpl()
    {
    }

    protected override void SaveImpl(string[] batch) => _metrics.Enqueue(batch);
}
