namespace Korvex.Engine.Animation;

/// <summary>A way between two states. Without a start it leads there from everywhere, also from its own target.</summary>
public sealed record AnimatorTransition(string? From, string To, IReadOnlyList<AnimatorCondition> Conditions, float Seconds = 0);
