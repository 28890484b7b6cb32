namespace Korvex.Quendel.BootstrapSystem.Runtime.Dependencies;

/// <summary>For areas that need no scene references.</summary>
public sealed class NoContextDependencies : ContextDependencies;
