using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.InboxMessage.Entities;

/// <summary>Base class of inbox message payloads, with one subclass per kind of message.</summary>
[ProtoContract]
[AutoGenerateSubTypes(100)]
public class InboxMessageContent;
