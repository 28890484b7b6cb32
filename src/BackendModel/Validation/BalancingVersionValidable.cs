namespace Nimbral.Common.Validation;

/// <summary>The plain form of such a question, for callers without a login record.</summary>
public sealed class BalancingVersionValidable : IBalancingVersionValidable
{
    public string? UserId { get; set; }
    public string? ClientVersion { get; set; }
    public string? BalancingVersion { get; set; }
}
