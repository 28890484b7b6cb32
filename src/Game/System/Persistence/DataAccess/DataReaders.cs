using Korvex.Engine;

namespace Korvex.Vantor.System.Persistence.DataAccess;

/// <summary>The one place where every screen, controller and service finds the reader it needs.</summary>
public static class DataReaders
{
    private static readonly HostValue<DataReaderCache> _cache = new(static () => new DataReaderCache());

    public static DataReaderCache Cache => _cache.Value;
}
