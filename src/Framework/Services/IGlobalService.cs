namespace Korvex.Library.Component.ServiceLocator.Interfaces;

/// <summary>A service kept in <see cref="GlobalServices"/>, which outlives every game area.</summary>
public interface IGlobalService : IDisposable
{
    /// <summary>Does nothing unless the class has something to release.</summary>
    void IDisposable.Dispose()
    {
    }
}
