namespace Korvex.Quendel.Core.Instantiation;

/// <summary>Hands objects out and takes them back.</summary>
public interface IInstanceFactory<T> : IDisposable
{
    T Get();

    void Free(T instance);
}
