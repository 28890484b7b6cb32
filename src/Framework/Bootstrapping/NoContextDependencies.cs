namespace Korvex.Quendel.BootstrapSystem.Runtime.Dependencies;

/// <summary>For areas that need no scene references. Not used by the game.</summary>
public sealed class NoContextDependencies : ContextDependencies;
