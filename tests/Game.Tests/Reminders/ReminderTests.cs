/*
 * Checks how reminders are scheduled, refused, stored and delivered while the tests move the
 * clock. Start wires a new model, reader, writer with three rules, notification shade and service.
 * Schedule sends a reminder through them, and the tests then look at the reader (through Ids), the
 * shade's pending entries, the schedule file or the received ids. Restart discards that set and
 * calls Start again while the host's persistent folder stays, so a schedule that survives was read
 * back from there.
 */
using Korvex.Engine;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Testing;
using Korvex.Vantor.System.LocalNotification;
using Korvex.Vantor.System.Persistence.DataAccess;
using Korvex.Vantor.System.ServiceWrappers;

namespace Korvex.Vantor.Tests.Reminders;

public sealed class ReminderTests : IDisposable
{
    /// <summary>
    /// Its kind stays Unspecified, because DateTimeOffset throws when a UTC date is paired with a
    /// five-hour offset.
    /// </summary>
    private static readonly DateTime _today = new(2026, 5, 4);

    // Noon in a zone that is not UTC, so that a mix-up of the two shows.
    private readonly TestHost _host = new(change: static services => services with
    {
        StartTime = new DateTimeOffset(_today.AddHours(12), TimeSpan.FromHours(5)),
        TimeZone = TimeZoneInfo.CreateCustomTimeZone("East", TimeSpan.FromHours(5), null, null),
    });

    private readonly List<int> _received = [];
    /// <summary>
    /// These three are assigned in Start and replaced by each Restart, so a test must not hold on
    /// to an old one across a restart.
    /// </summary>
    private NotificationShade _shade = null!;
    private LocalNotificationService _service = null!;
    private LocalNotificationDataReader _reader = null!;

    public ReminderTests()
    {
        GlobalServices.Bind(new NotificationHandlerFactory(new RecordingLogger()));
        Action? unsubscribe = null;
        // Subscribing here and not in Start keeps one subscription across restarts; otherwise a
        // reminder that arrives after a Restart would be recorded twice.
        NotificationBuses.Application.Subscribe<LocalNotificationReceivedNotification>(due => _received.Add(due.Id.Index), ref unsubscribe);
        Start();
    }

    private string SchedulePath => _host.Host.Services.Folders.InPersistent("ln.bin");

    /// <summary>
    /// Evaluated afresh on each use against the current _reader, so after a Restart it shows the
    /// reloaded schedule. Cancelled reminders are still in it; the shade's pending list leaves them
    /// out.
    /// </summary>
    private IEnumerable<int> Ids => _reader.GetAllScheduledNotifications().Select(static held => held.Id!.Value.Index);

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Hours count from midnight of _today, so 32.5 is 8:30 tomorrow. A window whose start is later
    /// than its end spans midnight: 23:00 moves to the next morning, but 3:00 only to 8:30 of the
    /// same day. Both borders lie outside the window, and equal borders make an empty one.
    /// </summary>
    [Theory]
    [InlineData(22, 8, 23, 32.5)]
    [InlineData(22, 8, 3, 8.5)]
    [InlineData(22, 8, 22, 22)]
    [InlineData(22, 8, 8, 8)]
    [InlineData(13, 15, 14, 15.5)]
    [InlineData(13, 13, 13, 13)]
    public void Quiet_hours_move_a_delivery_to_half_an_hour_after_their_end(int start, int end, int hour, double expected)
    {
        var reminder = Reminder(1, hour);

        new LocalNotificationSnoozeTimeRule(TimeSpan.FromHours(start), TimeSpan.FromHours(end)).CanScheduleNotification(reminder, []);

        Assert.Equal(_today.AddHours(expected), reminder.DeliveryTime);
    }

    /// <summary>
    /// Reminder 1 is cancelled but still blocks others: 17.1 and 18.9 are each 54 minutes from
    /// 18:00 and are refused, while 19:00 is exactly 60 minutes away and passes. Reminders 1 and 4
    /// then fill the daily maximum of two, so 14:00 is refused although no other reminder is near
    /// it.
    /// </summary>
    [Fact]
    public void Cooldown_and_daily_maximum_refuse_reminders_even_beside_a_cancelled_one()
    {
        Schedule(1, hour: 18);
        _service.CancelNotification(1);
        Schedule(2, hour: 17.1);
        Schedule(3, hour: 18.9);
        Schedule(4, hour: 19);
        Schedule(5, hour: 14);
        Schedule(6, hour: 23);

        // The last one counts for tomorrow, to which the quiet hours moved it.
        Assert.Equal([1, 4, 6], Ids);
        Assert.Equal([4, 6], _shade.Pending.Select(static entry => entry.Id));
    }

    /// <summary>
    /// The two times are only 30 minutes apart, so the cooldown of 60 minutes must not measure a
    /// reminder against its own earlier entry.
    /// </summary>
    [Fact]
    public void Scheduling_an_id_again_replaces_its_reminder()
    {
        Schedule(1, hour: 18);
        Schedule(1, hour: 18.5);

        Assert.Equal(_today.AddHours(18.5), Assert.Single(_reader.GetAllScheduledNotifications()).DeliveryTime);
        Assert.Single(_shade.Pending);
    }

    /// <summary>
    /// The restart happens at 14:00, so reminder 1 from 13:00 is overdue and is dropped without
    /// being delivered. Reminder 3 is due at noon tomorrow and stays in the list as cancelled.
    /// </summary>
    [Fact]
    public void After_a_restart_only_reminders_that_are_neither_cancelled_nor_overdue_arrive()
    {
        Schedule(1, hour: 13);
        Schedule(2, hour: 16);
        Schedule(3, hour: 36);
        _service.CancelNotification(3);

        Restart(hoursLater: 2);
        Assert.Equal([3, 2], Ids);
        // Moves the clock to 15:54, just short of 16:00. The next step goes 30 hours further, past
        // the times of both remaining reminders, so the silence of reminder 3 is due to its
        // cancellation.
        _host.Run(1, 1.9f * 3600);
        Assert.Empty(_received);
        _host.Run(1, 30 * 3600);

        Assert.Equal([2], _received);
        Assert.Equal([3], Ids);
    }

    [Fact]
    public void The_schedule_file_has_the_stored_layout()
    {
        var reminder = Reminder(7, hour: 18);
        reminder.Title = new string('é', 100);
        reminder.BadgeNumber = null;
        _service.ScheduleNotification(reminder);

        // Strings are UTF-8 behind a length in groups of seven bits, low group first. The title is
        // 100 letters of two bytes each, and 200 is 72 + 128, hence 0xC8 (72 with the continuation
        // bit) and then 0x01. A title under 128 bytes would not exercise the second length byte.
        byte[] expected =
        [
            1, 0, 0, 0, 1, 7, 0, 0, 0, 0xC8, 0x01, .. Enumerable.Repeat("é"u8.ToArray(), 100).SelectMany(static pair => pair), 0, 0,
            15, .. "default_channel"u8, 0, .. BitConverter.GetBytes(_today.AddHours(18).Ticks), 0, 10, .. "small_icon"u8, 10, .. "large_icon"u8,
        ];
        Assert.Equal(expected, File.ReadAllBytes(SchedulePath));
        // Loading and saving again with no time passed must give the same bytes, which shows that
        // reading and writing agree on the layout.
        Restart(hoursLater: 0);
        Assert.Equal(expected, File.ReadAllBytes(SchedulePath));
    }

    [Theory]
    [InlineData("")]
    [InlineData("02000000")]
    [InlineData("0100000000FFFFFFFFFF")]
    [InlineData("01000000000000000000FFFFFFFFFFFFFFFF000000")]
    public void A_corrupt_schedule_file_is_replaced_by_an_empty_one(string hex)
    {
        // Written before Restart, because the service that Restart builds is the one that has to
        // cope with it.
        File.WriteAllBytes(SchedulePath, Convert.FromHexString(hex));

        Restart(hoursLater: 0);

        Assert.Empty(Ids);
        // An empty schedule is four zero bytes, as wide as the count that opens the layout above.
        Assert.Equal(new byte[4], File.ReadAllBytes(SchedulePath));
    }

    [Fact]
    public void A_reminder_without_an_id_gets_one()
    {
        var reminder = Reminder(0, hour: 18);
        // Reminder always sets an id, so it is removed again here. The service writes the new id
        // into this same object, and the shade must know the reminder by that id.
        reminder.Id = null;

        _service.ScheduleNotification(reminder);

        Assert.True(reminder.IsScheduled);
        Assert.Equal(Assert.Single(_shade.Pending).Id, reminder.Id?.Index);
    }

    /// <summary>
    /// The granted argument alone is not enough: the service asks the platform again, and a
    /// reminder that is refused must keep waiting for the next callback and not get lost.
    /// </summary>
    [Fact]
    public void Reminders_wait_until_the_platform_gives_permission()
    {
        var platform = new AskingPlatform();
        Restart(hoursLater: 0, platform);
        Schedule(1, hour: 18);

        // The platform still denies permission, so the reminder goes back on the list that is being walked.
        _service.OnLocalNotificationPermissionCallback(granted: true);
        Assert.Empty(Ids);
        platform.HasPermission = true;
        _service.OnLocalNotificationPermissionCallback(granted: true);

        Assert.Equal([1], Ids);
    }

    /// <summary>
    /// Without a platform the service works on the shade; with one, the shade is still created but
    /// stays unconnected.
    /// </summary>
    private void Start(IPlatformNotificationService? platform = null)
    {
        var model = new LocalNotificationDataModel();
        var writer = new LocalNotificationDataWriter(model);
        DataReaders.Cache.Add(_reader = new LocalNotificationDataReader(model));
        _shade = new NotificationShade(_host.Host.Services.Folders.InPersistent("reminders.bin"), Time.Provider);
        _service = platform is null ? new LocalNotificationService(writer, _shade) : new LocalNotificationService(writer, platform);
        // Quiet hours come first since they change the delivery time, and the two rules after it
        // have to judge the moved time. Judged at 23:00, reminder 6 of the cooldown test would
        // break the daily maximum.
        writer.AddRule(new LocalNotificationSnoozeTimeRule(TimeSpan.FromHours(22), TimeSpan.FromHours(8)));
        writer.AddRule(new LocalNotificationCooldownRule(60));
        writer.AddRule(new MaxDailyLocalNotificationsRule(2));
    }

    /// <summary>
    /// The old service and shade are disposed and the cached reader removed before Start adds new
    /// ones. The clock moves in between, so that the new service already starts at the later time.
    /// </summary>
    private void Restart(int hoursLater, IPlatformNotificationService? platform = null)
    {
        _service.Dispose();
        _shade.Dispose();
        DataReaders.Cache.Remove<LocalNotificationDataReader>();
        _host.Host.SyncWallClock(Time.Provider.GetUtcNow().AddHours(hoursLater));
        Start(platform);
    }

    /// <summary>
    /// Hours may pass 24 and then fall on a later day; 36 is noon tomorrow.
    /// </summary>
    private ILocalNotification Reminder(int id, double hour)
    {
        var reminder = _service.CreateNotification()!;
        reminder.Id = new LocalNotificationId(id);
        reminder.DeliveryTime = _today.AddHours(hour);
        return reminder;
    }

    private void Schedule(int id, double hour) => _service.ScheduleNotification(Reminder(id, hour));

    /// <summary>
    /// A platform whose permission the test switches by hand. It accepts every reminder and never
    /// raises its event, so whether a reminder reaches the schedule depends on HasPermission alone.
    /// </summary>
    private sealed class AskingPlatform : IPlatformNotificationService
    {
        public event Action<int>? OnNotificationReceived { add { } remove { } }

        public bool HasPermission { get; set; }

        public bool IsInitialized => true;

        public string DefaultChannelId => "channel";

        public bool IsAuthorized() => HasPermission;

        public bool ScheduleNotification(ILocalNotification notification) => true;

        public ILocalNotification CreateNotification() => new EditorLocalNotification();

        public ILocalNotification? WasGameLaunchedFromNotification() => null;

        public void RequestAuthorization() { }

        public void CancelNotification(int id) { }

        public void CancelAllScheduledNotifications() { }

        public void Dispose() { }
    }
}
