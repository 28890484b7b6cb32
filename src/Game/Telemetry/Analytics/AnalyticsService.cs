using Korvex.Quendel.Core.Instantiation.Pooling;

namespace Korvex.Vantor.System.Analytics;

/// <summary>The recipients of an event. An empty mask means all of them.</summary>
[Flags]
public enum AnalyticsProviderTypes
{
    All = 0,
    TivaneAnalytics = 1,
    AttributionAnalytics = 2,
}

/// <summary>Sends analytics events. Bound in the global services.</summary>
public interface IAnalyticsService : IGlobalService
{
    void RaiseEvent(AnalyticsEvent analyticsEvent);
}

/// <summary>One recipient of events. It must copy what it needs, because the event's data is cleared when the call returns.</summary>
public interface IAnalyticsProvider
{
    void RaiseEvent(AnalyticsEvent analyticsEvent);
}

/// <summary>Lets each event fill a pooled map and passes it to the providers that it names.</summary>
public sealed class AnalyticsService(Dictionary<AnalyticsProviderTypes, IAnalyticsProvider> providers) : IAnalyticsService
{
    private static readonly AnalyticsProviderTypes[] _providerTypes = Enum.GetValues<AnalyticsProviderTypes>()[1..];

    private readonly ObjectPool<Dictionary<string, object?>> _dataContainerPool = new(static () => []);

    public void RaiseEvent(AnalyticsEvent analyticsEvent)
    {
        var data = _dataContainerPool.Get();
        try
        {
            analyticsEvent.Initialize(data);
            foreach (var type in _providerTypes)
            {
                var isWanted = analyticsEvent.Providers == AnalyticsProviderTypes.All || analyticsEvent.Providers.HasFlag(type);
                if (isWanted && providers.TryGetValue(type, out var provider)) provider.RaiseEvent(analyticsEvent);
            }
        }
        finally
        {
            analyticsEvent.Clear();
            _dataContainerPool.Free(data);
        }
    }
}
