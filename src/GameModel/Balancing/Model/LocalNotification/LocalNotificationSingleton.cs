using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Protobuf.Attributes;
using ProtoBuf;

namespace Vantor.Common.Balancing.Model.LocalNotification;

/// <summary>Limits for local notifications: count, minimum interval and quiet hours.</summary>
[ProtoContract]
[ProtobufSubtype(1008)]
public sealed class LocalNotificationSingleton : AbstractSingleton
{
    [ProtoMember(1)] public int MaxDailyNotifications { get; set; } = 10;
    [ProtoMember(2)] public int CooldownBetweenNotificationsInMinutes { get; set; } = 2;
    [ProtoMember(3)] public int SnoozeStartHour { get; set; } = 23;
    [ProtoMember(4)] public int SnoozeStartMinutes { get; set; }
    [ProtoMember(5)] public int SnoozeEndHour { get; set; } = 6;
    [ProtoMember(6)] public int SnoozeEndMinutes { get; set; } = 30;
}
