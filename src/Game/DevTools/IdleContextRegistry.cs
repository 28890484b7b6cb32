using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.DevTools;

/// <summary>For test scenes that show screens without the game: controllers can register, but are never initialized.</summary>
public sealed class IdleContextRegistry : Component
{
    protected override void OnCreated() => ContextRegistry.InitializeRegistry(new ServiceLocator(LoggerProvider.Get<ServiceLocator>()));
}
