using System.ComponentModel.DataAnnotations;
using Nimbral.Common.Validation;
using ProtoBuf;

namespace Nimbral.Common.Authentication;

/// <summary>Opens a session for a known user. The validation text is the account's only secret.</summary>
[ProtoContract]
public sealed class LoginRequest : IBalancingVersionValidable
{
    [ProtoMember(1), Required] public string? UserId { get; set; }
    [ProtoMember(2), MinLength(8)] public string? Validation { get; set; }
    [ProtoMember(3)] public string? ClientVersion { get; set; }

    /// <summary>The requested balancing version; null for the default.</summary>
    [ProtoMember(4)] public string? BalancingVersion { get; set; }
}
