namespace Korvex.Library.Component.ServiceLocator.Interfaces;

/// <summary>The reading side of a registry keyed by type.</summary>
public interface IServiceBinder<in TServiceType>
{
    /// <summary>The instance bound under exactly <typeparamref name="T"/>, or null.</summary>
    T? Get<T>()
        where T : class, TServiceType;
}
