using Korvex.Quendel.BootstrapSystem.Runtime.Dependencies;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.Meta;

/// <summary>The main menu needs no scene references.</summary>
public sealed class MetaObjectDependencies : ContextDependencies
{
    public GameArea GameArea => GameArea.Meta;
}
