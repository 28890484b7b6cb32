namespace Korvex.Engine.Input;

/// <summary>
/// Raw keyboard state for text fields and developer tools, regardless of the focus. Game code uses <see cref="PlayerInput"/>,
/// which reports no keys while they are captured.
/// </summary>
public static class Keyboard
{
    private static readonly HostValue<Component?> _owner = new(static () => null);
    private static readonly HostValue<SceneObject?> _overlay = new(static () => null);

    /// <summary>True while a text field has the focus or an overlay is shown.</summary>
    public static bool IsCaptured => Overlay is not null || _owner.Value is { IsDestroyed: false, IsActiveAndEnabled: true };

    /// <summary>
    /// The developer console, or null while it is hidden. As long as it is shown, keys act only on the controls inside; the mouse
    /// still plays the game around it.
    /// </summary>
    public static SceneObject? Overlay
    {
        get => _overlay.Value is { IsDestroyed: false, IsActiveInHierarchy: true } shown ? shown : null;
        set => _overlay.Value = value;
    }

    public static string TypedText => PlayerInput.State.TypedText.Length == 0 ? "" : PlayerInput.State.TypedText.ToString();

    public static bool IsHeld(Key key) => PlayerInput.State.IsHeld(key);

    /// <summary>True only in the frame in which the key was pressed.</summary>
    public static bool WentDown(Key key) => PlayerInput.State.WentDown(key);

    internal static void Capture(Component owner) => _owner.Value = owner;

    internal static void Release(Component owner)
    {
        if (_owner.Value == owner) _owner.Value = null;
    }
}
