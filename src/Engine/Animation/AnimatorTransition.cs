namespace Korvex.Engine.Animation;

/// <summary>A transition between two states. If From is null it applies from any state, including its own target.</summary>
public sealed record AnimatorTransition(string? From, string To, IReadOnlyList<AnimatorCondition> Conditions, float Seconds = 0);
