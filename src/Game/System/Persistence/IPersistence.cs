namespace Korvex.Vantor.System.Persistence;

/// <summary>Keeps one small record of each type between runs.</summary>
public interface IPersistence
{
    void PersistData<T>(T data);

    /// <summary>The default value when there is none.</summary>
    T? GetPersistedData<T>();
}
