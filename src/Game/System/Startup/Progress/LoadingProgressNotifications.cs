using Korvex.Library.Component.Notification;

namespace Korvex.Vantor.Startup;

/// <summary>The loading bar moved. Comes on the application's bus.</summary>
public readonly record struct LoadingPercentageUpdatedNotification : INotification;

/// <summary>The loading screen shows another text. Comes on the application's bus.</summary>
public readonly record struct LoadingTextUpdatedNotification : INotification;
