using ProtoBuf;

namespace Nimbral.Common.Balancing.Model;

/// <summary>A number with 16 fractional bits, so that client and backend get identical results.</summary>
[ProtoContract]
public sealed class FixedPoint
{
    public const decimal Precision = 0.00001m;

    public FixedPoint()
    {
    }

    public FixedPoint(long value) => Value = value;

    /// <summary>The raw value, in units of 1/65536.</summary>
    [ProtoMember(1)] public long Value { get; set; }
}
