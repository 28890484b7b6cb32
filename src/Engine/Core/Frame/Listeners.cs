/*
 * Both overloads walk the delegate's invocation list themselves, because invoking the combined
 * delegate would stop at the first exception. Delegates are immutable, so listeners added or
 * removed during a call take effect only from the next one.
 */
namespace Korvex.Engine;

/// <summary>Invokes an event's listeners one by one. An exception is logged and does not affect the other listeners.</summary>
public static class Listeners
{
    public static void Call(Action? listeners)
    {
        if (listeners is null) return;
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener();
            }
            catch (Exception exception)
            {
                // Target is the object the listener is bound to, passed to the log as context.
                EngineLog.Exception(exception, listener.Target);
            }
        }
    }

    public static void Call<T>(Action<T>? listeners, T value)
    {
        if (listeners is null) return;
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(value);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, listener.Target);
            }
        }
    }
}
