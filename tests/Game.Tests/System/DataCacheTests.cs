/*
 * Checks that DataReaderCache finds readers strictly by the type they were added under. A failed
 * Get or Remove logs an error, which suggests registered types that the requested type implements.
 */
using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Vantor.Tests.System;

public sealed class DataCacheTests : IDisposable
{
    private readonly GameLog _log = new();
    private readonly DataReaderCache _cache = new();

    private interface IWeather : IDataReader;

    private interface IClimate : IDataReader;

    public void Dispose() => _log.Dispose();

    [Fact]
    public void Requesting_the_wrong_type_suggests_the_registered_ones()
    {
        var forecast = new Forecast<int, string>();
        _cache.Add<IWeather>(forecast);

        Assert.Same(forecast, _cache.Get<IWeather>());
        // The instance is a Forecast but was added as IWeather, so asking for the class gives
        // null.
        Assert.Null(_cache.Get<Forecast<int, string>>());
        _cache.Add<IClimate>(forecast);
        _cache.Remove(typeof(Forecast<int, string>));
        _cache.Remove<IWeather>();
        // The second removal fails without a suggestion: IClimate is still registered, but
        // IWeather doesn't implement it.
        _cache.Remove<IWeather>();

        Assert.Equal(
            [
                "Error Get from cache - Forecast<Int32,String> not found in DataCache<IDataReader>! Did you mean IWeather?",
                "Error Remove from cache - Forecast<Int32,String> not found in DataCache<IDataReader>! Did you mean IWeather or IClimate?",
                "Error Remove from cache - IWeather not found in DataCache<IDataReader>!",
            ],
            _log.Lines);
        // IClimate was never removed, and adding to a type that is taken throws, even with the
        // same instance.
        Assert.Throws<ArgumentException>(() => _cache.Add<IClimate>(forecast));
    }

    private sealed class Forecast<TDay, TPlace> : IWeather, IClimate;
}
