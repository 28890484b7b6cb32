namespace Korvex.Engine.Animation;

/// <summary>A state machine with one current state. Later layers override earlier ones.</summary>
public sealed record AnimatorLayer(string Name, string Start, IReadOnlyList<AnimatorState> States, IReadOnlyList<AnimatorTransition> Transitions);
