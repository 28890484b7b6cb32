namespace Korvex.Vantor.System.Controllers;

/// <summary>
/// A scene object that works with the services of its area, and is disposed with it. It receives them in its fields marked with
/// <see cref="InjectAttribute"/>.
/// </summary>
public interface IController : IDisposable
{
    /// <summary>Called once the fields are filled.</summary>
    void InitializeController(ServiceLocator services)
    {
    }

    /// <summary>Does nothing unless the controller has something to release.</summary>
    void IDisposable.Dispose()
    {
    }
}
