/*
 * Numbers the social networks; AsNumberString writes these values in decimal, so Google becomes
 * "2".
 */
using ProtoBuf;

namespace Nimbral.Common.Social;

/// <summary>The supported social networks.</summary>
[ProtoContract]
public enum SocialNetworkType : byte
{
    None = 0,
    Facebook = 1,
    Google = 2,
    Apple = 3,
}
