using System.Collections;
using System.Collections.Concurrent;
using Korvex.Library.Metrics;
using Korvex.Library.Metrics.InfluxDB.Http;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Metrics;

public sealed class MetricsPipelineTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly Handler _handler = new();
    private int _collected;

    public MetricsPipelineTests() => _handler.Initialize(startProcessingThread: true);

    public void Dispose()
    {
        _handler.Dispose();
        _host.Dispose();
    }

    [Fact]
    public void Full_batches_are_sent_at_once_and_the_rest_after_the_gather_time()
    {
        Collect(250);

        Assert.Equal(100, NextBatch(after: 0.01f).Length);
        Assert.Equal(100, NextBatch(after: 0.01f).Length);
        Resume(after: 2.9f);
        Collect(1);
        Assert.Equal(51, NextBatch(after: 0.2f).Length);

        // Idle time hands off nothing, and does not delay the next line.
        Resume(after: 10);
        Collect(1);
        Assert.Equal(["m n=251i 0\n"], NextBatch(after: 0.01f));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_failed_batch_is_sent_again_at_the_next_wake(bool throws)
    {
        _handler.Peer.Outcomes.Enqueue(() => throws ? throw new IOException("broken") : false);
        Collect(1);
        var failed = NextBatch(after: 3);

        Collect(1);
        Assert.Equal(failed, NextBatch(after: 3));
        Collect(1);
        Assert.Equal(["m n=1i 0\n"], NextBatch(after: 3));
    }

    [Fact]
    public void Disposal_ends_the_sender_thread()
    {
        Collect(100);
        NextBatch(after: 0.01f);

        _handler.Dispose();

        Assert.True(_handler.Peer.Thread!.Join(TimeSpan.FromSeconds(30)));
        Assert.False(_handler.Routine!.MoveNext());
    }

    private void Collect(int count)
    {
        for (var i = 0; i < count; i++) _handler.CollectData("m", [], new() { ["n"] = _collected++ }, 0);
    }

    private void Resume(float after)
    {
        _host.Run(1, after);
        _handler.Routine!.MoveNext();
    }

    private string?[] NextBatch(float after)
    {
        Resume(after);
        Assert.True(_handler.Peer.Batches.TryTake(out var batch, TimeSpan.FromSeconds(30)));
        return batch;
    }

    private sealed class Handler()
        : InfluxDBMetricsHandlerBase(new RecordingLogger(), SendingMethod.Http, new("a", "b", 1, "db", "key", 100, 3000, "ms"))
    {
        public Sender Peer { get; } = new();

        public IEnumerator? Routine { get; private set; }

        protected override void StartUpdatingThreadedDataQueueRoutine(Func<IEnumerator> createRoutine) => Routine = createRoutine();

        protected override IInfluxDBDataSender CreateDataSender(SendingMethod sendingMethod) => Peer;

        protected override IInfluxDBPayloadGenerator CreatePayloadGenerator(SendingMethod sendingMethod, IInfluxDBPayloadDecorator? decorator) =>
            new InfluxDBPayloadGeneratorHTTP(decorator, Logger);
    }

    private sealed class Sender : IInfluxDBDataSender
    {
        public BlockingCollection<string?[]> Batches { get; } = [];

        public ConcurrentQueue<Func<bool>> Outcomes { get; } = [];

        public Thread? Thread { get; private set; }

        public bool SendPayload(string?[] payloadSet, int count)
        {
            Thread = Thread.CurrentThread;
            Batches.Add(payloadSet);
            return !Outcomes.TryDequeue(out var outcome) || outcome();
        }

        public void Dispose()
        {
        }
    }
}
