namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>The player tried to draw or paint outside the buildable area.</summary>
public readonly record struct OutsideAreaTouchedNotification : INotification;
