namespace Korvex.Vantor.System.Persistence.DataAccess;

/// <summary>Marks what changes a domain's state. Only the domain's service holds it.</summary>
public interface IDataWriter;
