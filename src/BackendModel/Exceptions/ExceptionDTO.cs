using ProtoBuf;

namespace Nimbral.Common.Exceptions;

/// <summary>The body of an error response.</summary>
[ProtoContract]
public sealed class ExceptionDTO
{
    [ProtoMember(1)] public int Code { get; set; }
    [ProtoMember(2)] public string? Message { get; set; }
}
