/*
 * Pins down how a notification bus orders, queues and isolates deliveries. Tests subscribe
 * handlers, publish through delegates obtained from the bus, and compare the shared _calls list
 * and the recorded log with the expected sequence. A publication made during a delivery waits in a
 * queue until the current one is finished. Two fake thread runners stand for the owner thread, and
 * LeakyBus forces an error out of a delivery.
 */
using System.Collections.Concurrent;
using Korvex.Library.Component.Notification;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Notifications;

public sealed class NotificationHandlerTests
{
    private readonly RecordingLogger _logger = new();
    private readonly List<string> _calls = [];
    private readonly NotificationHandler _bus;
    /// <summary>
    /// Subscribe stores the undo action here through the ref parameter, and a test calls it to end
    /// the subscription. The test framework makes a new instance for each test, so nothing carries
    /// over.
    /// </summary>
    private Action? _unsubscribe;

    public NotificationHandlerTests() => _bus = new NotificationHandler(_logger);

    [Fact]
    public void Nested_notifications_are_delivered_breadth_first_and_a_throwing_handler_blocks_no_others()
    {
        var publish = _bus.GetPublishDataAction<Moved>();
        _bus.Subscribe<Moved>(
            moved =>
            {
                _calls.Add($"first {moved.Step}");
                // Publishing from inside a handler must not recurse: value 2 waits until second
                // and third have received value 1.
                if (moved.Step == 1) publish(new Moved(2));
            },
            ref _unsubscribe);
        _bus.Subscribe<Moved>(
            moved =>
            {
                _calls.Add($"second {moved.Step}");
                throw new InvalidOperationException("broken handler");
            },
            ref _unsubscribe);
        _bus.Subscribe<Moved>(moved => _calls.Add($"third {moved.Step}"), ref _unsubscribe);

        publish(new Moved(1));

        Assert.Equal(["first 1", "second 1", "third 1", "first 2", "second 2", "third 2"], _calls);
        // The broken handler throws for both values, so two errors are logged while the third
        // handler still runs each time.
        Assert.Equal(2, _logger.Lines.Count(line => line.StartsWith("Error") && line.Contains("broken handler")));
        Assert.Equal(
            $"Debug Nested data notification of type '{typeof(Moved).FullName}' was queued for later execution.",
            Assert.Single(_logger.Lines, line => line.StartsWith("Debug")));
    }

    [Fact]
    public void A_handler_with_the_wrong_parameters_is_named()
    {
        // Handlers with and without a parameter both compile for either notification, so a
        // mismatch with the way of publishing shows up only at run time. The log must name the
        // method so that it can be found.
        _bus.Subscribe<Moved>(Ignore, ref _unsubscribe);
        _bus.Subscribe<Stopped>(IgnoreValue, ref _unsubscribe);

        _bus.GetPublishDataAction<Moved>()(new Moved(1));
        _bus.GetPublishAction<Stopped>()();

        Assert.Contains(_logger.Lines, static line => line.Contains("NotificationHandlerTests.Ignore must have one parameter, Moved,"));
        Assert.Contains(_logger.Lines, static line => line.Contains("NotificationHandlerTests.IgnoreValue must have no parameter,"));
    }

    [Fact]
    public void Publications_of_several_types_keep_their_order()
    {
        var publishMoved = _bus.GetPublishDataAction<Moved>();
        var publishStopped = _bus.GetPublishAction<Stopped>();
        _bus.Subscribe<Moved>(
            moved =>
            {
                // Both publications happen before the call is recorded. If they were delivered at
                // once, "stopped" would come ahead of "moved 1". One queue shared by both types
                // also keeps the first "stopped" before "moved 2".
                if (moved.Step == 1)
                {
                    publishStopped();
                    publishMoved(new Moved(2));
                }
                else if (moved.Step == 2)
                {
                    publishStopped();
                }

                _calls.Add($"moved {moved.Step}");
            },
            ref _unsubscribe);
        _bus.Subscribe<Stopped>(() => _calls.Add("stopped"), ref _unsubscribe);

        publishMoved(new Moved(1));

        Assert.Equal(["moved 1", "stopped", "moved 2", "stopped"], _calls);
    }

    [Fact]
    public void A_handler_subscribed_during_a_delivery_gets_the_next_value()
    {
        var publish = _bus.GetPublishDataAction<Moved>();
        Action? late = null;
        _bus.Subscribe<Moved>(
            moved =>
            {
                if (moved.Step != 1) return;
                // The new handler misses value 1, whose delivery is already under way, but gets
                // value 2, although that is published before the delivery ends.
                _bus.Subscribe<Moved>(value => _calls.Add($"late {value.Step}"), ref late);
                publish(new Moved(2));
            },
            ref _unsubscribe);

        publish(new Moved(1));

        Assert.Equal(["late 2"], _calls);
    }

    [Fact]
    public void A_handler_unsubscribed_during_a_delivery_still_gets_that_value()
    {
        var publish = _bus.GetPublishDataAction<Moved>();
        Action? second = null;
        // The first handler removes the second before its turn comes. The second still receives
        // value 1, because the removal counts from the next value on.
        _bus.Subscribe<Moved>(_ => second!(), ref _unsubscribe);
        _bus.Subscribe<Moved>(moved => _calls.Add($"second {moved.Step}"), ref second);

        publish(new Moved(1));
        publish(new Moved(2));

        Assert.Equal(["second 1"], _calls);
    }

    [Fact]
    public void Subscribing_and_unsubscribing_within_one_delivery_leaves_no_subscription()
    {
        var publish = _bus.GetPublishDataAction<Moved>();
        _bus.Subscribe<Moved>(
            moved =>
            {
                // Adding and removing a handler in the same delivery must cancel out, whatever the
                // bus postpones until the delivery is over.
                Action? brief = null;
                _bus.Subscribe<Moved>(OnMoved, ref brief);
                brief!();
            },
            ref _unsubscribe);

        publish(new Moved(1));
        // With the outer handler gone, value 2 could reach only an OnMoved left behind by mistake.
        _unsubscribe!();
        publish(new Moved(2));

        Assert.Empty(_calls);
    }

    [Fact]
    public void The_same_method_is_subscribed_once()
    {
        _bus.Subscribe<Moved>(OnMoved, ref _unsubscribe);
        // The duplicate is logged as an error and dropped without an exception, so value 1 arrives
        // once and a single undo is enough.
        _bus.Subscribe<Moved>(OnMoved, ref _unsubscribe);
        var publish = _bus.GetPublishDataAction<Moved>();

        publish(new Moved(1));
        _unsubscribe!();
        publish(new Moved(2));

        Assert.Equal(["moved 1"], _calls);
        Assert.Equal(
            ["Error there is already a registration for the method NotificationHandlerTests:OnMoved(Moved)"],
            _logger.Lines);
    }

    [Fact]
    public void A_bus_recovers_from_an_error_that_escapes_a_delivery()
    {
        var bus = new LeakyBus(_logger);
        bus.Subscribe<Moved>(OnMoved, ref _unsubscribe);
        var publish = bus.GetPublishDataAction<Moved>();
        var publishStopped = bus.GetPublishAction<Stopped>();
        // Stopped goes through the override, which publishes value 1 in the middle of the delivery
        // and then throws to the publisher.
        bus.WhileDelivering = () => publish(new Moved(1));

        Assert.Throws<InvalidOperationException>(publishStopped);
        // The bus must not think it is still delivering, or value 2 would be queued for good. The
        // value queued before the error must arrive too, and first.
        publish(new Moved(2));

        Assert.Equal(["moved 1", "moved 2"], _calls);
    }

    [Fact]
    public void Notifications_from_other_threads_run_on_the_owner_thread()
    {
        var runner = new ScriptedThreadRunner();
        var bus = new NotificationHandler(_logger, runner);
        bus.Subscribe<Moved>(OnMoved, ref _unsubscribe);
        var publish = bus.GetPublishDataAction<Moved>();

        runner.InThread = false;
        // Off the owner thread, publishing only hands work to the runner; no handler may run on
        // the calling thread.
        publish(new Moved(1));
        Assert.Empty(_calls);

        runner.InThread = true;
        runner.Work!();
        Assert.Equal(["moved 1"], _calls);
    }

    [Fact]
    public void Notifications_from_another_thread_survive_concurrent_draining()
    {
        const int count = 50_000;
        var runner = new QueueingThreadRunner();
        var bus = new NotificationHandler(_logger, runner);
        var received = 0;
        // The counter needs no lock, because handlers run only where the work is drained, on the
        // test's own thread.
        bus.Subscribe<Moved>((Moved _) => received++, ref _unsubscribe);
        var publish = bus.GetPublishDataAction<Moved>();
        var publisher = new Thread(() =>
        {
            for (var i = 0; i < count; i++) publish(new Moved(i));
            // Completing the collection ends the draining loop below; without it the loop would
            // wait until the test is cancelled.
            runner.Work.CompleteAdding();
        });

        publisher.Start();
        foreach (var work in runner.Work.GetConsumingEnumerable(TestContext.Current.CancellationToken)) work();

        Assert.Equal(count, received);
    }

    [Fact]
    public void The_registry_keeps_one_bus_for_each_key()
    {
        var registry = new NotificationHandler.NotificationHandlerProvider<string>(_logger);
        registry.CreateNotificationHandler("Menu");
        var bus = registry.GetNotificationHandler("Menu")!;
        bus.Subscribe<Moved>(OnMoved, ref _unsubscribe);
        var publish = bus.GetPublishDataAction<Moved>();

        Assert.Throws<InvalidOperationException>(() => registry.CreateNotificationHandler("Menu"));
        Assert.Null(registry.GetNotificationHandler("Build", suppressNotFoundError: true));
        // Checked before the next lookup, this shows that the suppressed one logged nothing.
        Assert.Empty(_logger.Lines);
        Assert.Null(registry.GetNotificationHandler("Build"));
        // Destroying the bus reports the handler still subscribed and cuts it off, so the publish
        // delegate obtained earlier reaches nobody.
        registry.DestroyNotificationHandler("Menu");
        publish(new Moved(1));

        Assert.Empty(_calls);
        Assert.Equal(
            [
                "Error Tried to get the notification handler for the 'Build' area, but no handler exists.",
                "Warn The following 1 notifications haven't been unsubscribed before destroying the notification handler:\n" +
                "\n\tThere are 1 open notifications for Type Moved:" +
                $"\n\t\t{typeof(NotificationHandlerTests).FullName}.OnMoved",
            ],
            _logger.Lines);
        Assert.Throws<InvalidOperationException>(() => registry.DestroyNotificationHandler("Menu"));
    }

    private void OnMoved(Moved moved) => _calls.Add($"moved {moved.Step}");

    private static void Ignore()
    {
    }

    private static void IgnoreValue(Stopped stopped)
    {
    }

    private readonly record struct Moved(int Step) : INotification;

    private readonly record struct Stopped : INotification;

    /// <summary>
    /// Replaces the delivery of notifications without data by one that runs a callback and then
    /// always throws, outside the handling that guards single handlers.
    /// </summary>
    private sealed class LeakyBus(RecordingLogger logger) : NotificationHandler(logger)
    {
        public Action? WhileDelivering { get; set; }

        protected override void ForcePublishNotification(
            Type notificationType, NotificationSubscriptions notificationSubscriptions)
        {
            WhileDelivering?.Invoke();
            throw new InvalidOperationException("escaped");
        }
    }

    private sealed class QueueingThreadRunner : IThreadRunner
    {
        /// <summary>
        /// Taken at construction, so the runner must be created on the thread that will drain Work.
        /// </summary>
        private readonly Thread _owner = Thread.CurrentThread;

        public BlockingCollection<Action> Work { get; } = [];

        public bool IsInThread() => Thread.CurrentThread == _owner;

        public void ExecuteInThread(Action work) => Work.Add(work);
    }

    private sealed class ScriptedThreadRunner : IThreadRunner
    {
        public bool InThread { get; set; }

        /// <summary>
        /// Holds only the latest work item, which the test invokes by hand.
        /// </summary>
        public Action? Work { get; private set; }

        public bool IsInThread() => InThread;

        public void ExecuteInThread(Action work) => Work = work;
    }
}
