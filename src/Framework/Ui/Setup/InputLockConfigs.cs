namespace Korvex.Quendel.UI.UiSystem.Input;

/// <summary>Says what locking an element means. The class of the configuration chooses the strategy.</summary>
public interface IInputLockStrategyConfig;

/// <summary>Its graphic raycaster is switched off.</summary>
public sealed class InputLockGraphicsRaycasterConfig : IInputLockStrategyConfig;

/// <summary>Its canvas group lets the pointer through.</summary>
public sealed class InputLockCanvasGroupConfig : IInputLockStrategyConfig;

/// <summary>The event system is switched off, and with it every control.</summary>
public sealed class InputLockEventSystemConfig : IInputLockStrategyConfig;
