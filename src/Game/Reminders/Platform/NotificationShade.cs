namespace Korvex.Vantor.System.LocalNotification;

/// <summary>A reminder as the shade stores it.</summary>
/// <param name="FireTime">In local time.</param>
/// <param name="Number">The badge number; -1 for none.</param>
public readonly record struct ShadeRecord(
    string? Title, string? Text, string? SmallIcon, string? LargeIcon, DateTime FireTime, bool ShouldAutoCancel, int Number, string? IntentData);

/// <summary>A reminder that the shade has accepted. Stored in binary form, because a JSON serializer would delay the start.</summary>
public sealed record ShadeEntry(int Id, string? Channel, ShadeRecord Record)
{
    internal static ShadeEntry Read(BinaryReader file) => new(
        Id: file.ReadInt32(),
        Channel: file.ReadString(),
        new ShadeRecord(
            Title: file.ReadString(), Text: file.ReadString(), SmallIcon: file.ReadString(), LargeIcon: file.ReadString(),
            IntentData: file.ReadString(), FireTime: new DateTime(file.ReadInt64()), ShouldAutoCancel: file.ReadBoolean(), Number: file.ReadInt32()));

    internal void Write(BinaryWriter file)
    {
        file.Write(Id);
        foreach (var text in (string?[])[Channel, Record.Title, Record.Text, Record.SmallIcon, Record.LargeIcon, Record.IntentData])
            file.Write(text ?? "");
        file.Write(Record.FireTime.Ticks);
        file.Write(Record.ShouldAutoCancel);
        file.Write(Record.Number);
    }
}

/// <summary>
/// The desktop equivalent of a phone's notification shade. It keeps the pending reminders in a file and delivers each on the main
/// thread when it falls due while the game runs.
/// </summary>
public sealed class NotificationShade : IDisposable
{
    private static readonly TimeSpan _checkInterval = TimeSpan.FromSeconds(1);

    private readonly string _path;
    private readonly TimeProvider _clock;
    private readonly List<ShadeEntry> _pending;
    private readonly Dictionary<string, LocalNotificationChannel> _channels = [];
    private readonly ITimer _timer;

    public NotificationShade(string path, TimeProvider clock)
    {
        _path = path;
        _clock = clock;
        _pending = File.Exists(path) ? Load(path) : [];
        _timer = clock.CreateTimer(_ => DeliverDue(), null, _checkInterval, _checkInterval);
    }

    /// <summary>Raised for every reminder that falls due.</summary>
    public event Action<ShadeEntry>? Received;

    /// <summary>Raised as well when the reminder's channel asks for a banner.</summary>
    public event Action<ShadeEntry>? PoppedUp;

    public IReadOnlyList<ShadeEntry> Pending => _pending;

    public void RegisterChannel(LocalNotificationChannel channel) => _channels[channel.Id] = channel;

    /// <summary>Replaces a reminder with the same id.</summary>
    /// <returns>The given id, or else an unused one.</returns>
    public int Send(ShadeRecord record, string? channel, int? id)
    {
        var used = id ?? UnusedId();
        _pending.RemoveAll(entry => entry.Id == used);
        _pending.Add(new ShadeEntry(used, channel, record));
        Save();
        return used;
    }

    public void Cancel(int id)
    {
        if (_pending.RemoveAll(entry => entry.Id == id) > 0) Save();
    }

    public void CancelAll()
    {
        _pending.Clear();
        Save();
    }

    public void Dispose() => _timer.Dispose();

    private static List<ShadeEntry> Load(string path)
    {
        try
        {
            using var file = new BinaryReader(File.OpenRead(path));
            List<ShadeEntry> entries = [];
            while (file.BaseStream.Position < file.BaseStream.Length) entries.Add(ShadeEntry.Read(file));
            return entries;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or FormatException or ArgumentException)
        {
            SafeFile.SetAside(path, exception.Message);
            return [];
        }
    }

    private int UnusedId()
    {
        while (true)
        {
            var id = Random.Shared.Next(1, int.MaxValue);
            if (!_pending.Exists(entry => entry.Id == id)) return id;
        }
    }

    private void DeliverDue()
    {
        var now = _clock.GetLocalNow().DateTime;
        while (EarliestDue(now) is { } due)
        {
            Cancel(due.Id);
            Received?.Invoke(due);
            if (_channels.GetValueOrDefault(due.Channel ?? "").Style == LocalNotificationChannel.NotificationStyle.Popup)
                PoppedUp?.Invoke(due);
        }
    }

    /// <summary>Runs every second, so it must not allocate.</summary>
    private ShadeEntry? EarliestDue(DateTime now)
    {
        ShadeEntry? earliest = null;
        foreach (var entry in _pending)
        {
            if (earliest is null || entry.Record.FireTime < earliest.Record.FireTime) earliest = entry;
        }

        return earliest?.Record.FireTime <= now ? earliest : null;
    }

    private void Save()
    {
        using var bytes = new MemoryStream();
        using var file = new BinaryWriter(bytes);
        foreach (var entry in _pending) entry.Write(file);
        try
        {
            SafeFile.Write(_path, bytes.ToArray());
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Error($"The pending reminders cannot be saved: {exception.Message}");
        }
    }
}
