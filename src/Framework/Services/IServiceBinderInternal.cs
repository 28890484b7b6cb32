namespace Korvex.Library.Component.ServiceLocator.Interfaces;

/// <summary>The writing side of a registry keyed by type.</summary>
public interface IServiceBinderInternal<in TServiceType>
{
    void Bind<T>(T objectToBind)
        where T : class, TServiceType;

    /// <summary>Disposes and removes all bindings.</summary>
    void Clear();
}
