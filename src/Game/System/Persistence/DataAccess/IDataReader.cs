namespace Korvex.Vantor.System.Persistence.DataAccess;

/// <summary>Marks what answers questions about a domain's state. Everybody finds readers in <see cref="DataReaders"/>.</summary>
public interface IDataReader;
