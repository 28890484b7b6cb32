namespace Korvex.Quendel.Core.Instantiation;

/// <summary>Provides instances and takes them back.</summary>
public interface IInstanceFactory<T> : IDisposable
{
    T Get();

    void Free(T instance);
}
