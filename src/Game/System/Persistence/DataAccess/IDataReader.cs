namespace Korvex.Vantor.System.Persistence.DataAccess;

/// <summary>Marks a class that reads a domain's state. Readers are registered in <see cref="DataReaders"/>.</summary>
public interface IDataReader;
