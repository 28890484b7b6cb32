namespace Korvex.Vantor.System.Persistence.DataAccess;

/// <summary>Where everybody finds the <see cref="IDataReader"/> of another feature.</summary>
public static class DataReaders
{
    private static readonly HostValue<DataReaderCache> _cache = new(static () => new DataReaderCache());

    public static DataReaderCache Cache => _cache.Value;
}
