using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;

namespace Korvex.Vantor.EndToEnd;

/// <summary>Mouse gestures in pixels, for players that choose their target from what is on the screen.</summary>
internal static class ScreenGestures
{
    public static Vector2 Centre(SceneObject target)
    {
        var rect = (RectTransform)target.Transform;
        var centre = rect.Point(new Vector3(rect.Rect.Center, 0));
        return new Vector2(centre.X, centre.Y);
    }

    /// <summary>The enabled controls that a click on their centre would reach.</summary>
    public static List<SceneObject> Pressable() =>
    [
        .. Find.All<Selectable>(includePersistent: true, includeInactive: false).Where(static control => control.Interactable)
            .Select(static control => control.Owner).Where(static owner => EventSystem.Current.TargetAt(Centre(owner))?.IsWithin(owner) == true),
    ];

    public static void Click(this TestHost host, Vector2 at)
    {
        host.Input.Pointer = at;
        host.Run();
        host.Input.Hold(MouseButton.Left);
        host.Run(2);
        host.Input.Release(MouseButton.Left);
        host.Run(2);
    }

    /// <param name="beforeRelease">Runs at the end of the stroke, while the button is still down.</param>
    public static void Drag(this TestHost host, Vector2 from, Vector2 to, MouseButton button, Vector2? thenTo = null, Action? beforeRelease = null)
    {
        host.Input.Pointer = from;
        host.Run();
        host.Input.Hold(button);
        host.Run();
        MoveTo(host, to);
        if (thenTo is { } end) MoveTo(host, end);
        beforeRelease?.Invoke();
        host.Input.Release(button);
        host.Run(2);
    }

    private static void MoveTo(TestHost host, Vector2 to)
    {
        const int Frames = 16;
        var from = host.Input.Pointer;
        for (var i = 1; i <= Frames; i++)
        {
            host.Input.Pointer = Vector2.Lerp(from, to, (float)i / Frames);
            host.Run();
        }
    }
}
