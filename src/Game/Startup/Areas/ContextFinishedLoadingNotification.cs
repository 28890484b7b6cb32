namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Published on the application bus when an area or the application context has loaded and shown its screen.</summary>
public readonly record struct ContextFinishedLoadingNotification : INotification;
