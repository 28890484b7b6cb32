namespace Nimbral.Common.Validation;

/// <summary>The user, client and requested balancing version to validate.</summary>
public interface IBalancingVersionValidable
{
    string? UserId { get; set; }
    string? ClientVersion { get; set; }
    string? BalancingVersion { get; set; }
}
