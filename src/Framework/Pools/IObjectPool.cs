namespace Korvex.Quendel.Core.Instantiation.Pooling;

/// <summary>An <see cref="IInstanceFactory{T}"/> that keeps returned objects for the next request.</summary>
public interface IObjectPool<T> : IInstanceFactory<T>
{
    /// <summary>Preallocates instances.</summary>
    void Populate(int amount);

    void Clear();

    /// <summary>Whether the object is in use.</summary>
    bool Contains(T instance);
}
