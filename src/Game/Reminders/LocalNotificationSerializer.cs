/*
 * Converts the reminder schedule to a binary file and back. The file starts with the number of
 * records, followed by the fields of each record without names or a version mark. Serialize and
 * ReadLocalNotificationFile must therefore keep the same fields in the same order and types, and a
 * changed layout cannot read files that already exist. Deserialize wraps the reading and decides
 * which failures count as a corrupt file.
 */
namespace Korvex.Vantor.System.LocalNotification;

/// <summary>Reads and writes the binary file of the reminder schedule.</summary>
public static class LocalNotificationSerializer
{
    private const string Extension = ".bin";

    private static readonly ILogger _logger = LoggerProvider.Get<LocalNotificationService>();

    public static void Serialize(IReadOnlyList<ILocalNotification> notifications, string folder, string fileName)
    {
        // Everything is assembled in memory first, so an error while encoding a record leaves the
        // existing file untouched.
        using var bytes = new MemoryStream();
        using var writer = new BinaryWriter(bytes);
        writer.Write(notifications.Count);
        foreach (var notification in notifications)
        {
            WriteOptional(writer, notification.Id?.Index);
            // BinaryWriter does not accept a null string, so null is written as empty text and is
            // assigned as empty text when read.
            writer.Write(notification.Title ?? "");
            writer.Write(notification.Body ?? "");
            writer.Write(notification.Subtitle ?? "");
            writer.Write(notification.Channel ?? "");
            WriteOptional(writer, notification.BadgeNumber);
            // A missing delivery time is written as 0 ticks and read back as the earliest possible
            // date, which lies in the past. The kind of the time is not stored; the reader marks
            // it as local.
            writer.Write(notification.DeliveryTime.GetValueOrDefault().Ticks);
            writer.Write(notification.Data ?? "");
            writer.Write(notification.SmallIcon ?? "");
            writer.Write(notification.LargeIcon ?? "");
        }

        SafeFile.Write(Path.Combine(folder, fileName + Extension), bytes.ToArray());
    }

    /// <summary>A missing file gives no records; a corrupt one is deleted and gives none either.</summary>
    public static List<ILocalNotification> Deserialize(ILocalNotificationService service, string folder, string fileName)
    {
        var path = Path.Combine(folder, fileName + Extension);
        if (!File.Exists(path)) return [];
        try
        {
            return ReadLocalNotificationFile(service, path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or FormatException or ArgumentException)
        {
            _logger.Error(exception, "Failed to deserialize local notifications, deleting corrupted file");
            File.Delete(path);
            return [];
        }
    }

    /// <summary>
    /// Throws on the first bad record, and the records read up to then are lost with the list. A
    /// count of zero or less gives an empty list.
    /// </summary>
    public static List<ILocalNotification> ReadLocalNotificationFile(ILocalNotificationService service, string path)
    {
        using var reader = new BinaryReader(File.OpenRead(path));
        var notifications = new List<ILocalNotification>();
        for (var remaining = reader.ReadInt32(); remaining > 0; remaining--)
        {
            var notification = service.CreateNotification() ?? throw new InvalidOperationException("The service is not initialized.");
            if (reader.ReadBoolean()) notification.Id = new LocalNotificationId(reader.ReadInt32());
            notification.Title = reader.ReadString();
            notification.Body = reader.ReadString();
            notification.Subtitle = reader.ReadString();
            notification.Channel = reader.ReadString();
            notification.BadgeNumber = reader.ReadBoolean() ? reader.ReadInt32() : null;
            notification.DeliveryTime = new DateTime(reader.ReadInt64(), DateTimeKind.Local);
            notification.Data = reader.ReadString();
            notification.SmallIcon = reader.ReadString();
            notification.LargeIcon = reader.ReadString();
            notifications.Add(notification);
        }

        return notifications;
    }

    /// <summary>
    /// Writes a flag, then the number only if there is one. A badge of 3 takes five bytes, one for
    /// true and four for the number, while null takes one. The reader must check the flag before it
    /// reads a number.
    /// </summary>
    private static void WriteOptional(BinaryWriter writer, int? value)
    {
        writer.Write(value.HasValue);
        if (value is { } number) writer.Write(number);
    }
}
