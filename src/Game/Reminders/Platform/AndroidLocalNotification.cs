/*
 * Presents a notification record of the platform as a general reminder. Most properties read from
 * Record and, when set, replace it with a changed copy, so a record taken earlier does not follow
 * later changes. Id, Channel and IsScheduled are kept beside the record, and code that passes on
 * Record alone has to supply the id and channel itself.
 */
using System.Globalization;
using System.Text;

namespace Korvex.Vantor.System.LocalNotification;

/// <summary>A reminder backed by a record of the <see cref="NotificationShade"/>, which has no subtitle.</summary>
public sealed class AndroidLocalNotification : ILocalNotification
{
    /// <summary>
    /// Stands for "no badge" in the record, whose number is not optional. Setting null stores -1
    /// and reads back as null, while 0 remains a real number.
    /// </summary>
    private const int NoBadge = -1;

    public ShadeRecord Record { get; private set; }

    public LocalNotificationId? Id { get; set; }

    public string? Title
    {
        get => Record.Title;
        set => Record = Record with { Title = value };
    }

    public string? Subtitle
    {
        get => null;
        // Ignores the value instead of throwing, so general code such as the serializer can assign
        // a subtitle to any reminder.
        set { }
    }

    public string? Body
    {
        get => Record.Text;
        set => Record = Record with { Text = value };
    }

    public string? Channel { get; set; }

    public int? BadgeNumber
    {
        get => Record.Number == NoBadge ? null : Record.Number;
        set => Record = Record with { Number = value ?? NoBadge };
    }

    public DateTime? DeliveryTime
    {
        get => Record.FireTime;
        // The record needs a time, so setting null throws, although the interface allows null.
        set => Record = Record with { FireTime = value ?? throw new ArgumentNullException(nameof(value)) };
    }

    public bool IsScheduled { get; private set; }

    public bool ShouldAutoCancel
    {
        get => Record.ShouldAutoCancel;
        set => Record = Record with { ShouldAutoCancel = value };
    }

    public string? SmallIcon
    {
        get => Record.SmallIcon;
        set => Record = Record with { SmallIcon = value };
    }

    public string? LargeIcon
    {
        get => Record.LargeIcon;
        set => Record = Record with { LargeIcon = value };
    }

    public string? Data
    {
        get => Record.IntentData;
        set => Record = Record with { IntentData = value };
    }

    /// <summary>
    /// Works one way: nothing in this class sets the flag back to false.
    /// </summary>
    public void OnScheduled() => IsScheduled = true;

    /// <summary>
    /// The comparison ignores the kind of a DateTime, so FireTime has to be in local time. A
    /// reminder due at exactly this moment has not expired yet.
    /// </summary>
    public bool HasExpired() => Record.FireTime < Time.Provider.GetLocalNow().DateTime;

    public override string ToString() => Describe(this, withIcons: true);

    /// <summary>
    /// Takes the interface, so it can describe reminders of other platforms too. A missing title,
    /// channel or body adds no text, and the id, icons and time are left out when absent.
    /// </summary>
    internal static string Describe(ILocalNotification notification, bool withIcons)
    {
        var text = new StringBuilder(notification.Title);
        if (notification.Id is { } id) text.Append(" Id: ").Append(id.Index);
        text.Append("\nChannel: ").Append(notification.Channel).Append("\nBody: ").Append(notification.Body);
        if (withIcons && !string.IsNullOrEmpty(notification.SmallIcon)) text.Append("\nSmall Icon: ").Append(notification.SmallIcon);
        if (withIcons && !string.IsNullOrEmpty(notification.LargeIcon)) text.Append("\nLarge Icon: ").Append(notification.LargeIcon);
        if (notification.DeliveryTime is { } time)
            text.Append("\nDelivery Time: ").Append(time.ToString("yyyy-MM-dd hh:mm", CultureInfo.InvariantCulture));
        return text.ToString();
    }
}
