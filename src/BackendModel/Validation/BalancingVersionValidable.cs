namespace Nimbral.Common.Validation;

/// <summary>Standalone implementation, for callers without a login request. Not used by the game.</summary>
public sealed class BalancingVersionValidable : IBalancingVersionValidable
{
    public string? UserId { get; set; }
    public string? ClientVersion { get; set; }
    public string? BalancingVersion { get; set; }
}
