namespace Korvex.Vantor.System.Controllers;

/// <summary>A scene object that works with the services of its area, and is disposed with it.</summary>
public interface IController : IDisposable
{
    void InitializeController(ServiceLocator services);
}
