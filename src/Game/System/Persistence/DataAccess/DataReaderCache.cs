namespace Korvex.Vantor.System.Persistence.DataAccess;

/// <summary>The data readers, keyed by their registered type.</summary>
public sealed class DataReaderCache : DataCache<IDataReader>;
