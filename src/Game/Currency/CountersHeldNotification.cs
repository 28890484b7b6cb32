namespace Korvex.Vantor.Global.UI.Displays.ItemDisplays;

/// <summary>
/// Published on the application bus. While the counters are held, they keep their values, so that they do not give away prizes
/// that the screen has yet to reveal.
/// </summary>
public readonly record struct CountersHeldNotification(bool AreHeld) : INotification;
