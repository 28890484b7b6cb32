namespace Korvex.Engine.Input;

/// <summary>
/// Raw keyboard state for text fields and developer tools, regardless of the focus. Game code uses <see cref="PlayerInput"/>,
/// which reports no keys while a text field has the focus.
/// </summary>
public static class Keyboard
{
    private static readonly HostValue<Component?> _owner = new(static () => null);

    /// <summary>True while a text field has the focus.</summary>
    public static bool IsCaptured => _owner.Value is { IsDestroyed: false, IsActiveAndEnabled: true };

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
