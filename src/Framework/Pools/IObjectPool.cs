namespace Korvex.Quendel.Core.Instantiation.Pooling;

/// <summary>Keeps objects for reuse.</summary>
public interface IObjectPool<T> : IInstanceFactory<T>
{
    /// <summary>Makes objects ahead of time.</summary>
    void Populate(int amount);

    void Clear();

    /// <summary>Whether the object is handed out.</summary>
    bool Contains(T instance);
}
