using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Nimbral.Common.InboxMessage.Entities;

/// <summary>What an inbox message is about. Each kind of message derives its own content.</summary>
[ProtoContract]
[AutoGenerateSubTypes(100)]
public class InboxMessageContent;
