using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Balancing.Model;

/// <summary>A resource of which the game keeps exactly one per class.</summary>
[ProtoContract]
[ProtobufSubtype(2)]
public abstract class AbstractSingleton : AbstractResource;
