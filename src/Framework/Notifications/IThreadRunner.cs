namespace Korvex.Library.Component.Notification;

/// <summary>Marshals notifications published on other threads to the thread that owns the bus.</summary>
public interface IThreadRunner
{
    bool IsInThread();

    /// <summary>Runs the work later on the owning thread.</summary>
    void ExecuteInThread(Action work);
}
