namespace Nimbral.Common.Validation;

/// <summary>Names who asks with which client for which balancing version.</summary>
public interface IBalancingVersionValidable
{
    string? UserId { get; set; }
    string? ClientVersion { get; set; }
    string? BalancingVersion { get; set; }
}
