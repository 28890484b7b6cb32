namespace Korvex.Quendel.UI.UiSystem.Input;

/// <summary>Defines how an element is locked. The config's type selects the strategy.</summary>
public interface IInputLockStrategyConfig;

/// <summary>Disables the element's graphic raycaster.</summary>
public sealed class InputLockGraphicsRaycasterConfig : IInputLockStrategyConfig;

/// <summary>Makes the element's canvas group ignore the pointer.</summary>
public sealed class InputLockCanvasGroupConfig : IInputLockStrategyConfig;

/// <summary>Disables the event system, and with it every control.</summary>
public sealed class InputLockEventSystemConfig : IInputLockStrategyConfig;
