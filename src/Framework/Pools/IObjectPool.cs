namespace Korvex.Quendel.Core.Instantiation.Pooling;

/// <summary>Keeps objects for reuse.</summary>
public interface IObjectPool<T> : IInstanceFactory<T>
{
    /// <summary>Preallocates instances.</summary>
    void Populate(int amount);

    void Clear();

    /// <summary>Whether the object is in use.</summary>
    bool Contains(T instance);
}
