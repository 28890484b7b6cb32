namespace Korvex.Vantor.System.Bootstraps;

/// <summary>Published on the application bus before the area changes.</summary>
public readonly record struct WillChangeContextNotification(GameArea GameArea) : INotification;
