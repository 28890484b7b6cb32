using Korvex.Engine;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Logging;

namespace Korvex.Vantor.DevTools;

/// <summary>For test scenes that show screens without the game: controllers can register, but are never initialized.</summary>
public sealed class IdleContextRegistry : Component
{
    protected override void OnCreated() => ContextRegistry.InitializeRegistry(new ServiceLocator(LoggerProvider.Get<ServiceLocator>()));
}
