/*
 * Carries metric records to the database through two queues and a store. CollectData queues each
 * record as a line; a routine resumed every frame moves waiting lines into a batch and signals the
 * background thread, which stores the batch and sends the oldest one. Initialize must run first,
 * because it creates the sender and the generator, and records that arrive earlier are dropped.
 */
using System.Collections;
using Korvex.Engine;
using Korvex.Library.Compression;
using Korvex.Library.Logging;
using Korvex.Library.Metrics.InfluxDB.Http;
using Korvex.Library.Metrics.InfluxDB.Udp;
using Korvex.Library.Utils;

namespace Korvex.Library.Metrics;

/// <summary>
/// The metrics pipeline. The main thread turns records into lines and hands them off in batches; one background thread sends one
/// stored batch per hand-off and stores it again if that fails. Whatever is unsent at disposal is dropped.
/// </summary>
public abstract class InfluxDBMetricsHandlerBase(
    ILogger logger, InfluxDBMetricsHandlerBase.SendingMethod sendingMethod, InfluxDBConfigurationData configuration) : IMetricsHandler
{
    private const string UserName = "client";
    private const int TokenLifetimeSeconds = 5;

    private readonly MetricsQueue<string> _queuedMetricData = new();
    private readonly MetricsQueue<string[]> _processingMetricData = new();
    private readonly MetricsStorage _storage = new MetricsMemoryStorage();
    /// <summary>
    /// Signals that arrive while the thread is busy merge into one, so the thread has to empty the
    /// batch queue each time it wakes.
    /// </summary>
    private readonly AutoResetEvent _metricsResetEvent = new(false);
    private IInfluxDBDataSender? _dataSender;
    private IInfluxDBPayloadGenerator? _payloadGenerator;
    private double _lastHandOffSeconds;
    private volatile bool _isDisposed;

    /// <summary>The transport over which metrics are sent.</summary>
    public enum SendingMethod
    {
        Udp = 0,
        Http = 1,
    }

    protected ILogger Logger { get; } = logger;

    public virtual void Initialize(bool startProcessingThread)
    {
        Logger.Info("Initializing InfluxDB metrics handler. (will start the data processing thread: {0})", startProcessingThread);
        _dataSender = CreateDataSender(sendingMethod);
        // Returning here leaves the generator null, so CollectData drops every record and no lines
        // pile up that could not be sent.
        if (_dataSender is null)
        {
            Logger.Error("Unable to send metrics because no valid sender could be created for method '{0}'!", sendingMethod);
            return;
        }

        _payloadGenerator = CreatePayloadGenerator(sendingMethod, CreatePayloadDecorator(sendingMethod));
        if (!startProcessingThread) return;

        // Starts the gather interval now; counted from the initial 0, it could be over as soon as
        // the first line arrives.
        _lastHandOffSeconds = Time.ExactRealSeconds;
        StartUpdatingThreadedDataQueueRoutine(UpdateThreadedDataQueue);
        // A background thread does not keep the process alive, so a blocked send cannot hold up
        // the exit.
        new Thread(ProcessDataQueue) { Name = $"{GetType().Name}_ProcessDataQueue", IsBackground = true }.Start();
    }

    public virtual void CollectData(string measurement, Dictionary<string, string> tags, Dictionary<string, object?> fields) =>
        CollectData(measurement, tags, fields, DateTimeHelper.GetCurrentUnixTimestampInMilliseconds());

    public virtual void CollectData(string measurement, Dictionary<string, string> tags, Dictionary<string, object?> fields, long unixTimestamp)
    {
        // The pattern rejects both null, when there is no generator yet, and the empty text of a
        // record without a usable field.
        if (_payloadGenerator?.GeneratePayload(measurement, tags, fields, unixTimestamp) is { Length: > 0 } line)
            _queuedMetricData.Enqueue(line);
    }

    public void Dispose()
    {
        Dispose(true);
        GC.SuppressFinalize(this);
    }

    /// <summary>Starts the routine that the factory makes, to be resumed once per frame.</summary>
    protected abstract void StartUpdatingThreadedDataQueueRoutine(Func<IEnumerator> createRoutine);

    protected abstract IInfluxDBPayloadGenerator CreatePayloadGenerator(SendingMethod sendingMethod, IInfluxDBPayloadDecorator? decorator);

    protected virtual IInfluxDBPayloadDecorator? CreatePayloadDecorator(SendingMethod sendingMethod) => null;

    /// <summary>
    /// A null result makes Initialize log an error and stop. TimePrecision has to stand for
    /// milliseconds, the unit of the timestamps in the lines.
    /// </summary>
    protected virtual IInfluxDBDataSender? CreateDataSender(SendingMethod sendingMethod) => sendingMethod switch
    {
        SendingMethod.Http => new InfluxDBDataSenderHTTPCompressed(
            $"{(configuration.UsesHttps ? "https" : "http")}://{configuration.Host}:{configuration.DbPort}" +
            $"/write?db={configuration.Database}&precision={configuration.TimePrecision}",
            configuration.SharedKey, UserName, TokenLifetimeSeconds, Logger, new GZipCompressor()),
        SendingMethod.Udp => new InfluxDBDataSenderUDP(configuration.Host, configuration.DbPort, Logger),
        _ => null,
    };

    protected virtual void Dispose(bool disposing)
    {
        if (_isDisposed) return;
        // Set before the sender is disposed and the event signalled, so that the thread finds it
        // set when either one releases it.
        _isDisposed = true;
        if (!disposing) return;

        // Disposing the sender aborts a send in progress, and the signal releases a thread that waits.
        _dataSender?.Dispose();
        _metricsResetEvent.Set();
    }

    private IEnumerator UpdateThreadedDataQueue()
    {
        while (!_isDisposed)
        {
            // Hands off at most one batch per frame. With a limit of 100 and 250 waiting lines,
            // this frame and the next take 100 each, and the last 50 wait for the interval or for
            // more lines.
            if (ShouldProcessMetrics())
            {
                _processingMetricData.Enqueue(_queuedMetricData.DequeueAll(configuration.MaxBatchSize));
                _lastHandOffSeconds = Time.ExactRealSeconds;
                // The signal must follow the enqueue; otherwise the thread could wake, find
                // nothing and leave the batch until the next signal.
                _metricsResetEvent.Set();
            }

            yield return null;
        }
    }

    /// <summary>
    /// The interval counts from the last hand-off, not from the oldest line. With a limit of 100
    /// and an interval of 5000 ms, 100 lines go at once, 3 lines go when 5 seconds have passed
    /// since the last batch, and an empty queue sends nothing.
    /// </summary>
    private bool ShouldProcessMetrics()
    {
        var waiting = _queuedMetricData.Count;
        var elapsedMilliseconds = (Time.ExactRealSeconds - _lastHandOffSeconds) * 1000;
        return waiting >= configuration.MaxBatchSize || (waiting > 0 && elapsedMilliseconds >= configuration.MaxGatherTimeInMs);
    }

    private void ProcessDataQueue()
    {
        // The flag is read after the wait, so the signal from Dispose ends the loop without
        // another send.
        while (_metricsResetEvent.WaitOne() && !_isDisposed)
        {
            // The catch lies inside the loop, so an exception ends this pass but not the thread.
            try
            {
                while (_processingMetricData.Dequeue() is { } batch) _storage.Save(batch);
                // Sends one batch even if several are stored, so a failing endpoint is retried at
                // the pace of the hand-offs and not in a tight loop.
                SendNextBatchOfMetrics();
            }
            catch (Exception exception)
            {
                Logger.Error("Exception processing metrics queue: {0}\n{1}", exception.Message, exception.StackTrace);
            }
        }
    }

    private void SendNextBatchOfMetrics()
    {
        // Fetching a batch takes it out of the store and marks it as in flight, so from here on it
        // must be either confirmed or saved again.
        if (!_storage.HasMetrics() || _storage.GetNextMetricsToProcess() is not { } batch) return;
        var isSent = false;
        try
        {
            isSent = _dataSender!.SendPayload(batch, -1);
        }
        finally
        {
            // Also after an exception: the storage returns no further batch until the outcome is reported.
            if (isSent) OnSent(batch);
            else Requeue(batch);
        }
    }

    private void OnSent(string[] batch)
    {
        Logger.Trace("Metrics successfully sent", batch.Length);
        _storage.OnSendDataSuccess();
    }

    private void Requeue(string[] batch)
    {
        // Saving appends the batch: if A fails while B and C wait, the order becomes B, C, A. Each
        // line carries its own timestamp, so late delivery does not change the recorded time.
        _storage.Save(batch);
        // Clears the in-flight mark; without this the next fetch would throw.
        _storage.OnSendDataError();
        if (!_isDisposed) Logger.Error("Unable to send multiple metrics! Requeuing for retransmit.");
    }
}
