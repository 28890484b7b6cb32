namespace Korvex.Vantor.System.Persistence.DataAccess;

/// <summary>Global access to the data readers.</summary>
public static class DataReaders
{
    private static readonly HostValue<DataReaderCache> _cache = new(static () => new DataReaderCache());

    public static DataReaderCache Cache => _cache.Value;
}
