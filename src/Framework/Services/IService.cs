namespace Korvex.Library.Component.ServiceLocator.Interfaces;

/// <summary>A service kept in the <see cref="ServiceLocator"/>; disposed when its scope is cleared.</summary>
public interface IService : IDisposable
{
    /// <summary>Does nothing unless the class has something to release.</summary>
    void IDisposable.Dispose()
    {
    }
}
