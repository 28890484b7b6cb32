namespace Korvex.Vantor.System.Persistence.DataAccess;

/// <summary>Marks a class that changes a domain's state. Only the domain's service holds it.</summary>
public interface IDataWriter;
