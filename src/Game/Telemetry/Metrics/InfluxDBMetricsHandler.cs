/*
 * Supplies the game-specific parts of the metrics pipeline that its base class drives: where the
 * gather routine runs, how payloads are written and what is added to them. At most one gather
 * routine is held at a time, in _gatherRoutine. Both a restart and disposal stop it.
 */
using System.Collections;
using Korvex.Library.Metrics;
using Korvex.Library.Metrics.InfluxDB.Http;
using Korvex.Library.Metrics.InfluxDB.Udp;

namespace Korvex.Vantor.System.Metrics;

/// <summary>The game's metrics pipeline: gathers on the routine runner and adds the default tags and fields.</summary>
public class InfluxDBMetricsHandler(
    InfluxDBMetricsHandlerBase.SendingMethod method, InfluxDBConfigurationData configuration, IRoutineRunner routineRunner)
    : InfluxDBMetricsHandlerBase(LoggerProvider.Get<InfluxDBMetricsHandler>(), method, configuration)
{
    private RoutineHandle? _gatherRoutine;

    protected override void StartUpdatingThreadedDataQueueRoutine(Func<IEnumerator> createRoutine)
    {
        // A second start would otherwise leave the earlier routine running with no handle to stop
        // it.
        StopDataQueueRoutine();
        _gatherRoutine = routineRunner.StartRoutine(createRoutine());
    }

    protected override IInfluxDBPayloadGenerator CreatePayloadGenerator(SendingMethod sendingMethod, IInfluxDBPayloadDecorator? decorator) =>
        sendingMethod switch
        {
            SendingMethod.Http => new InfluxDBPayloadGeneratorHTTP(decorator, Logger),
            SendingMethod.Udp => new InfluxDBPayloadGeneratorUDP(decorator, Logger),
            _ => throw new ArgumentOutOfRangeException(nameof(sendingMethod)),
        };

    protected override IInfluxDBPayloadDecorator? CreatePayloadDecorator(SendingMethod sendingMethod)
    {
        if (sendingMethod == SendingMethod.Http) return new DefaultMetricsInfluxDBPayloadDecoratorHTTP();
        Logger.Debug("No payload decorator created for sending method '{0}'", sendingMethod);
        return null;
    }

    protected override void Dispose(bool disposing)
    {
        base.Dispose(disposing);
        // The runner is another managed object, so it is touched only on an explicit Dispose, not
        // from a finalizer.
        if (disposing) StopDataQueueRoutine();
    }

    private void StopDataQueueRoutine()
    {
        if (_gatherRoutine is not null) routineRunner.StopRoutine(_gatherRoutine);
        // Cleared so that a repeated stop does nothing.
        _gatherRoutine = null;
    }
}
