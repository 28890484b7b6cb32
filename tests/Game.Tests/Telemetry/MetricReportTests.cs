using Korvex.Quendel.Core;
using Korvex.Vantor.Global.Quality.Data;
using Korvex.Vantor.System.Metrics;
using Korvex.Vantor.System.Metrics.Services;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.Rest;
using Nimbral.ClientAPI;
using Nimbral.Common.Exceptions;
using KnownErrors = Vantor.Common.Exceptions.KnownErrors;

namespace Korvex.Vantor.Tests.Telemetry;

public sealed class MetricReportTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly Recorder _metrics = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void The_probe_reports_only_full_windows_after_its_warm_up()
    {
        DataReaders.Cache.Add(new QualitySettingsDataReader(new QualitySettingsTransientData()));
        var probe = new FpsProbe(_metrics);

        // The slow frames of the warm-up and of a window that is cut short must leave no trace.
        probe.StartSection("Scenario", "Diorama");
        Frames(5, 1);
        probe.StartSection("Scenario", "Build");
        Frames(4, 0.5f);
        Frames(3, 0);
        Frames(4, 0.25f);
        Assert.Empty(_metrics.Records);
        Frames(2, 1);
        probe.EndSection();
        Frames(9, 1);

        var (tags, fields) = Assert.Single(_metrics.Records);
        Assert.Equal(["None", "Scenario", "Build", "VeryLow"], tags.Values);
        Assert.Equal([8, 3.0, 1.0, 2.0, 4.0], fields.Values);

        void Frames(int count, float seconds)
        {
            for (var i = 0; i < count; i++)
            {
                _host.Run(1, seconds);
                probe.Update();
            }
        }
    }

    [Fact]
    public void The_probe_counts_drawn_frames_and_not_the_steps_between_them()
    {
        DataReaders.Cache.Add(new QualitySettingsDataReader(new QualitySettingsTransientData()));
        var probe = new FpsProbe(_metrics);
        probe.StartSection("Scenario", "Build");
        for (var step = 0; step < 40; step++)
        {
            _host.Run(1, 0.25f);
            _host.Host.DrawnFrameSeconds = step % 4 == 0 ? 1f : 0f;
            probe.Update();
        }

        Assert.All(_metrics.Records, static record => Assert.Equal(1.0, record.Fields[MetricField.FpsAverage]));
        Assert.Equal(2, _metrics.Records.Count);
    }

    [Fact]
    public void Only_server_failures_outside_maintenance_are_reported()
    {
        QuendelContainer.Bind<IUpdateProvider>(EngineUpdateProvider.Instance);
        using var handler = new MetricsErrorResponseHandler(_metrics);
        handler.Initialize();

        handler.Subscription(new Error("missing", 404, isTimeout: false));
        handler.Subscription(new Error(new ExceptionDTO { Code = KnownErrors.Maintenance.UnderMaintenance.ErrorCode }, 503, isTimeout: false));
        handler.Subscription(new Error("gateway", 503, isTimeout: false));
        handler.Subscription(new Error(new ExceptionDTO { Code = 202, Message = "busy" }, 500, isTimeout: false));
        _host.Run(6);

        Assert.Equal(
            ["503 unknown gateway", "500 202 busy"],
            _metrics.Records.Select(static record => $"{string.Join(' ', record.Tags.Values)} {record.Fields[MetricField.ExceptionMessage]}"));
    }

    private sealed class Recorder : IMetricsService
    {
        public List<(Dictionary<MetricTag, string> Tags, Dictionary<MetricField, object?> Fields)> Records { get; } = [];

        public void CollectData(MetricMeasurement measurement, Dictionary<MetricTag, string> tags, Dictionary<MetricField, object?> fields) =>
            Records.Add((new(tags), new(fields)));

        public void CollectData(
            MetricMeasurement measurement, Dictionary<MetricTag, string> tags, Dictionary<MetricField, object?> fields, long unixTimestamp) =>
            CollectData(measurement, tags, fields);

        public void StartProcessing() { }

        public void Dispose() { }
    }
}
