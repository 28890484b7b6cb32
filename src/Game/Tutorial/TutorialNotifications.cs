using Korvex.Library.Component.Notification;

namespace Korvex.Vantor.Global.Tutorial;

/// <summary>The tutorial flags changed; read them from <see cref="ITutorialDataReader"/>. Application bus, published with data.</summary>
public readonly record struct TutorialFlagsUpdateNotification : INotification;
