namespace Korvex.Library.Component.Notification;

/// <summary>Hands publications made on another thread over to the thread that owns a bus.</summary>
public interface IThreadRunner
{
    bool IsInThread();

    /// <summary>Runs the work later on the owning thread.</summary>
    void ExecuteInThread(Action work);
}
