namespace Korvex.Vantor.Startup;

/// <summary>The loading bar moved. Published on the application bus.</summary>
public readonly record struct LoadingPercentageUpdatedNotification : INotification;

/// <summary>The loading screen shows another text. Published on the application bus.</summary>
public readonly record struct LoadingTextUpdatedNotification : INotification;
