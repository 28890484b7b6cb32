using System.Runtime.CompilerServices;
using System.Text;
using Korvex.Library.Logging;

namespace Korvex.Library.Component.Notification;

/// <summary>
/// A publish/subscribe bus for services and screens. A notification is delivered synchronously to every handler of exactly
/// its type; notifications published by handlers are queued and delivered in order.
/// </summary>
public partial class NotificationHandler
{
    private readonly Dictionary<Type, NotificationSubscriptions> _notificationSubscriptions = [];
    private readonly Queue<Action> _pendingNotifications = new();
    private readonly IThreadRunner? _threadRunner;
    private bool _enabled = true;
    private bool _isPublishingNotification;

    public NotificationHandler(ILogger logger, IThreadRunner? threadRunner = null)
    {
        Logger = logger;
        _threadRunner = threadRunner;
    }

    /// <summary>True inside a handler, where a publication is queued instead of delivered at once.</summary>
    public bool IsPublishing => _isPublishingNotification;

    protected ILogger Logger { get; }

    /// <summary>
    /// Adds a handler. The matching removal is chained onto the unsubscribe action, so that one call ends all of the caller's
    /// subscriptions.
    /// </summary>
    public void Subscribe<T>(Action<T> action, ref Action? unsubscribeAction)
        where T : INotification =>
        Subscribe(GetSubscriptions(typeof(T)), action, "({2})", ref unsubscribeAction);

    /// <inheritdoc cref="Subscribe{T}(Action{T}, ref Action)"/>
    public void Subscribe<T>(Action action, ref Action? unsubscribeAction)
        where T : INotification =>
        Subscribe(GetSubscriptions(typeof(T)), action, "()", ref unsubscribeAction);

    /// <summary>The action that publishes values of a type. Cache it.</summary>
    public Action<T> GetPublishDataAction<T>()
        where T : INotification
    {
        var subscriptions = GetSubscriptions(typeof(T));
        // Bind the delegate once: a generic virtual call needs a lookup each time.
        Action<T, NotificationSubscriptions> publish = PublishNotification;
        return data => publish(data, subscriptions);
    }

    /// <summary>The action that publishes a notification without data. Cache it.</summary>
    public Action GetPublishAction<T>()
        where T : INotification
    {
        var subscriptions = GetSubscriptions(typeof(T));
        return () => PublishNotification(typeof(T), subscriptions);
    }

    protected virtual void PublishNotification<T>(T data, NotificationSubscriptions? notificationSubscriptions)
        where T : INotification
    {
        if (!_enabled || notificationSubscriptions is null) return;

        if (_isPublishingNotification || _threadRunner is not null)
        {
            // A separate method, so that its closures are not allocated on every call.
            if (TryDefer(data, notificationSubscriptions)) return;
        }

        _isPublishingNotification = true;
        try
        {
            ForcePublishNotification(data, notificationSubscriptions);
        }
        finally
        {
            FinishPublishing();
        }
    }

    protected void ForcePublishNotification<T>(T data, NotificationSubscriptions notificationSubscriptions)
        where T : INotification
    {
        var handlers = notificationSubscriptions.Handlers;
        notificationSubscriptions.BeginPublication();
        try
        {
            // One try block covers many calls; after an exception the loop resumes at the next handler.
            for (var at = 0; at < handlers.Length; at++)
            {
                try
                {
                    InvokeHandlersFrom(handlers, data, ref at);
                }
                catch (Exception exception)
                {
                    Logger.Error(exception.ToString());
                }
            }
        }
        finally
        {
            EndPublication(notificationSubscriptions);
        }
    }

    protected virtual void PublishNotification(Type notificationType, NotificationSubscriptions? notificationSubscriptions)
    {
        if (!_enabled || notificationSubscriptions is null) return;

        if (_isPublishingNotification || _threadRunner is not null)
        {
            if (TryDefer(notificationType, notificationSubscriptions)) return;
        }

        _isPublishingNotification = true;
        try
        {
            ForcePublishNotification(notificationType, notificationSubscriptions);
        }
        finally
        {
            FinishPublishing();
        }
    }

    protected virtual void ForcePublishNotification(Type notificationType, NotificationSubscriptions notificationSubscriptions)
    {
        var handlers = notificationSubscriptions.Handlers;
        notificationSubscriptions.BeginPublication();
        try
        {
            for (var next = 0; next < handlers.Length;)
            {
                try
                {
                    while (next < handlers.Length)
                    {
                        var handler = handlers[next++];
                        (handler as Action ?? throw Mismatch(handler, "no parameter"))();
                    }
                }
                catch (Exception exception)
                {
                    Logger.Fatal(exception.ToString());
                }
            }
        }
        finally
        {
            EndPublication(notificationSubscriptions);
        }
    }

    // Kept out of the try block so that the loop variables stay in registers. On an exception, 'at' is the failing
    // handler's index.
    private static void InvokeHandlersFrom<T>(Delegate[] handlers, T data, ref int at)
    {
        for (var i = at; i < handlers.Length; i++)
        {
            at = i;
            AsDataHandler<T>(handlers[i])(data);
        }
    }

    // A cast to a generic delegate costs more than the call itself; comparing the type does not.
    private static Action<T> AsDataHandler<T>(Delegate handler) =>
        handler.GetType() == typeof(Action<T>) ? Unsafe.As<Action<T>>(handler) : handler as Action<T> ?? throw Mismatch(handler, $"one parameter, {typeof(T).Name}");

    private static InvalidCastException Mismatch(Delegate handler, string expected) =>
        new($"The handler {ShortNameOfOwner(handler)}.{handler.Method.Name} must have {expected}, like the action that publishes the notification.");

    private static string? ShortNameOfOwner(Delegate handler) =>
        (handler.Target?.GetType() ?? handler.Method.DeclaringType)?.Name;

    private void Subscribe(
        NotificationSubscriptions subscriptions, Delegate action, string parameters, ref Action? unsubscribeAction)
    {
        unsubscribeAction += () => ExecuteOrDelay(subscriptions, () => Remove(subscriptions, action));

        ExecuteOrDelay(subscriptions, () =>
        {
            if (subscriptions.Handlers.Contains(action))
            {
                Logger.Error(
                    "there is already a registration for the method {0}:{1}" + parameters,
                    ShortNameOfOwner(action), action.Method.Name, subscriptions.NotificationType.Name);
            }
            else
            {
                subscriptions.Handlers = [.. subscriptions.Handlers, action];
            }
        });
    }

    private static void Remove(NotificationSubscriptions subscriptions, Delegate action)
    {
        var handlers = subscriptions.Handlers;
        var index = Array.IndexOf(handlers, action);
        if (index >= 0) subscriptions.Handlers = [.. handlers[..index], .. handlers[(index + 1)..]];
    }

    /// <summary>All changes to a handler list go through here, so that a list never changes while it is being iterated.</summary>
    private void ExecuteOrDelay(NotificationSubscriptions subscriptions, Action notificationUpdate)
    {
        if (subscriptions.ActivePublications == 0)
        {
            notificationUpdate();
            return;
        }

        Logger.Debug("Delaying notification update for type '{0}'", subscriptions.NotificationType.Name);
        subscriptions.DelayedUpdates.Add(notificationUpdate);
    }

    private NotificationSubscriptions GetSubscriptions(Type notificationType)
    {
        if (!_notificationSubscriptions.TryGetValue(notificationType, out var subscriptions))
        {
            subscriptions = new NotificationSubscriptions(notificationType);
            _notificationSubscriptions.Add(notificationType, subscriptions);
        }

        return subscriptions;
    }

    private bool TryDefer<T>(T data, NotificationSubscriptions subscriptions)
        where T : INotification
    {
        if (TryMarshalToOwnerThread(() => PublishNotification(data, subscriptions))) return true;
        if (!_isPublishingNotification) return false;
        Enqueue(() => ForcePublishNotification(data, subscriptions));
        Logger.Debug("Nested data notification of type '{0}' was queued for later execution.", typeof(T).FullName);
        return true;
    }

    private bool TryDefer(Type notificationType, NotificationSubscriptions subscriptions)
    {
        if (TryMarshalToOwnerThread(() => PublishNotification(notificationType, subscriptions))) return true;
        if (!_isPublishingNotification) return false;
        Enqueue(() => ForcePublishNotification(notificationType, subscriptions));
        Logger.Debug("Nested notification was queued for later execution.");
        return true;
    }

    // Call before testing for a running delivery: that may end at any moment and would leave the queued entry undelivered.
    private bool TryMarshalToOwnerThread(Action publication)
    {
        if (_threadRunner is null || _threadRunner.IsInThread()) return false;
        Enqueue(publication);
        _threadRunner.ExecuteInThread(DispatchPendingNotifications);
        return true;
    }

    private void EndPublication(NotificationSubscriptions subscriptions)
    {
        subscriptions.EndPublication();
        if (subscriptions.ActivePublications == 0 && subscriptions.DelayedUpdates.Count > 0)
        {
            ExecuteDelayedUpdates(subscriptions.DelayedUpdates);
        }
    }

    private void ExecuteDelayedUpdates(List<Action> updates)
    {
        Logger.Info("Executing delayed updates");
        for (var i = 0; i < updates.Count; i++) updates[i]();
        updates.Clear();
        Logger.Info("Finished executing delayed updates");
    }

    /// <summary>
    /// Delivers queued notifications and clears the publishing state, even while an exception propagates. Otherwise the bus
    /// would queue everything from then on.
    /// </summary>
    private void FinishPublishing()
    {
        if (_pendingNotifications.Count == 0)
        {
            _isPublishingNotification = false;
            return;
        }

        try
        {
            DispatchPendingNotifications();
        }
        finally
        {
            _isPublishingNotification = false;
        }
    }

    private void DispatchPendingNotifications()
    {
        while (Dequeue() is { } publication) publication();
    }

    // Locked, because another thread may append while the owner thread drains the queue.
    private void Enqueue(Action publication)
    {
        lock (_pendingNotifications) _pendingNotifications.Enqueue(publication);
    }

    private Action? Dequeue()
    {
        lock (_pendingNotifications) return _pendingNotifications.TryDequeue(out var publication) ? publication : null;
    }

    private void Dispose()
    {
        if (_notificationSubscriptions.Count > 0) Logger.Warn(DescribeOpenSubscriptions());
        foreach (var subscriptions in _notificationSubscriptions.Values) subscriptions.Handlers = [];
        _notificationSubscriptions.Clear();
        _enabled = false;
    }

    private string DescribeOpenSubscriptions()
    {
        var open = _notificationSubscriptions.Values.Where(subscriptions => subscriptions.Handlers.Length > 0).ToList();
        var text = new StringBuilder();
        text.Append(
            $"The following {open.Count} notifications haven't been unsubscribed before destroying the notification handler:\n");
        foreach (var subscriptions in open)
        {
            text.Append(
                $"\n\tThere are {subscriptions.Handlers.Length} open notifications for Type {subscriptions.NotificationType.Name}:");
            foreach (var handler in subscriptions.Handlers)
            {
                text.Append($"\n\t\t{handler.Method.DeclaringType?.FullName}.{handler.Method.Name}");
            }
        }

        return text.ToString();
    }
}
