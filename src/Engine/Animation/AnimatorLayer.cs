namespace Korvex.Engine.Animation;

/// <summary>States of which one is current at a time. Later layers write over earlier ones.</summary>
public sealed record AnimatorLayer(string Name, string Start, IReadOnlyList<AnimatorState> States, IReadOnlyList<AnimatorTransition> Transitions);
