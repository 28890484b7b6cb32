using Korvex.Vantor.Global.Tutorial.Config.Interfaces;

namespace Korvex.Vantor.Global.Tutorial;

/// <summary>The tutorial flags changed; read them from <see cref="ITutorialDataReader"/>. Application bus, published with data.</summary>
public readonly record struct TutorialFlagsUpdateNotification : INotification;

/// <summary>A step was entered, exited or aborted. Published on the application bus.</summary>
public readonly record struct TutorialStepUpdateNotification(ITutorialStep TutorialStep, TutorialStepTransition StepTransition) : INotification;
