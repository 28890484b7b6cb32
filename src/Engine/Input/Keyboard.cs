namespace Korvex.Engine.Input;

/// <summary>
/// The keyboard as text fields and developer tools see it, whoever has the focus. Game code asks <see cref="PlayerInput"/>,
/// which reports no keys while somebody types.
/// </summary>
public static class Keyboard
{
    private static readonly HostValue<Component?> _owner = new(static () => null);

    /// <summary>A text field has the focus.</summary>
    public static bool IsCaptured => _owner.Value is { IsDestroyed: false, IsActiveAndEnabled: true };

    public static string TypedText => PlayerInput.State.TypedText.Length == 0 ? "" : PlayerInput.State.TypedText.ToString();

    public static bool IsHeld(Key key) => PlayerInput.State.IsHeld(key);

    /// <summary>It went down in this frame.</summary>
    public static bool WentDown(Key key) => PlayerInput.State.WentDown(key);

    internal static void Capture(Component owner) => _owner.Value = owner;

    internal static void Release(Component owner)
    {
        if (_owner.Value == owner) _owner.Value = null;
    }
}
