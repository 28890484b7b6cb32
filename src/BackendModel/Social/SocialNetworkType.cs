using ProtoBuf;

namespace Nimbral.Common.Social;

/// <summary>The social networks that the platform knows.</summary>
[ProtoContract]
public enum SocialNetworkType : byte
{
    None = 0,
    Facebook = 1,
    Google = 2,
    Apple = 3,
}
