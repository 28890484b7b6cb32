using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Inventory.Metadata;

/// <summary>Extra data of an inventory entry; no kind of it exists yet.</summary>
[ProtoContract]
[AutoGenerateSubTypes(102)]
public abstract class InventoryEntityMetadata;
