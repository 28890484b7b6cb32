namespace Korvex.Library.Component.ServiceLocator.Interfaces;

/// <summary>A service kept in the <see cref="ServiceLocator"/>; disposed when its scope is cleared.</summary>
public interface IService : IDisposable;
