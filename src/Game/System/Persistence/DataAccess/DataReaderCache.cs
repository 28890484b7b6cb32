namespace Korvex.Vantor.System.Persistence.DataAccess;

/// <summary>The data readers by the type under which others ask for them.</summary>
public sealed class DataReaderCache : DataCache<IDataReader>;
