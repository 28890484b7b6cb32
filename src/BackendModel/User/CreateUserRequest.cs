/*
 * Carries a new account's name, validation string and versions; the MinLength attributes act only
 * when a validator evaluates them, and they accept null.
 */
using System.ComponentModel.DataAnnotations;
using ProtoBuf;

namespace Nimbral.Common.User;

/// <summary>Request to create a new guest account.</summary>
[ProtoContract]
public sealed class CreateUserRequest
{
    [ProtoMember(1), MinLength(4)] public string? Name { get; set; }
    [ProtoMember(2), MinLength(8)] public string? Validation { get; set; }
    [ProtoMember(3)] public string? ClientVersion { get; set; }
    [ProtoMember(4)] public string? BalancingVersion { get; set; }
}
