using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.Inventory.Metadata;

/// <summary>Base class for extra data on an inventory entry. It has no subclasses.</summary>
[ProtoContract]
[AutoGenerateSubTypes(102)]
public abstract class InventoryEntityMetadata;
