/*
 * Turns UI actions addressed by path into scripted pointer and key state, stepping the host after
 * each change so the engine handles them in ordinary frames. Press and Hold are drags with no
 * offset, so Drag carries all pointer work: it resolves one visible object, checks that a press
 * would reach it, then moves, presses and releases. Lookups, text and press points share
 * VisiblePart as the single test of what a player could see.
 */
using System.Numerics;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Testing;

/// <inheritdoc/>
public sealed class UiDriver(EngineHost host, ScriptedInput input, float secondsPerFrame = 0.02f) : IUiDriver
{
    /// <summary>
    /// With the default frame time, 0.04 / 0.02 gives two held frames after the one that delivers
    /// the press.
    /// </summary>
    public void Press(string path) => Hold(path, 2 * secondsPerFrame);

    public void Hold(string path, float seconds) => Drag(path, Vector2.Zero, seconds);

    public void Drag(string path, Vector2 byPixels, float seconds)
    {
        // Resolved before any input changes, so a missing, ambiguous or covered target throws with
        // the pointer and button untouched.
        var from = PressPoint(Single(path));
        input.Pointer = from;
        host.Step(secondsPerFrame);
        input.Hold(MouseButton.Left);
        host.Step(secondsPerFrame);
        // At least one frame, so a drag of zero seconds still reaches its full offset; 0.5 seconds
        // at 0.02 takes 25 frames.
        var frames = Math.Max(1, (int)MathF.Round(seconds / secondsPerFrame));
        for (var i = 1; i <= frames; i++)
        {
            // Computed from the start point rather than accumulated, so the last frame lands on
            // the full offset.
            input.Pointer = from + byPixels * i / frames;
            host.Step(secondsPerFrame);
        }

        input.Release(MouseButton.Left);
        host.Step(secondsPerFrame);
        host.Step(secondsPerFrame);
    }

    public void Type(string text)
    {
        // Each part after the first had a line break before it, so "a\nb" types a, presses Enter,
        // then types b.
        foreach (var part in text.Split('\n').Select(static (line, i) => (Line: line, IsNext: i > 0)))
        {
            if (part.IsNext) PressKey(Key.Enter);
            if (part.Line.Length == 0) continue;
            input.Type(part.Line);
            host.Step(secondsPerFrame);
        }
    }

    public string TextOf(string path)
    {
        // Checked first because Single throws when nothing is visible; several visible matches
        // still throw below.
        var matching = Matching(path).Where(IsVisible).ToList();
        if (matching.Count == 0) return "";
        var labels = Single(path).GetComponentsInChildren<Label>();
        return string.Join(' ', labels.Where(static l => l.Enabled && IsVisible(l.Owner)).Select(static l => l.ShownText));
    }

    public bool IsVisible(string path) => Matching(path).Any(IsVisible);

    private void PressKey(Key key)
    {
        input.Hold(key);
        host.Step(secondsPerFrame);
        input.Release(key);
        host.Step(secondsPerFrame);
    }

    private static SceneObject Single(string path)
    {
        var all = Matching(path);
        var visible = all.Where(IsVisible).ToList();
        return visible.Count switch
        {
            1 => visible[0],
            0 when all.Count == 0 => throw new InvalidOperationException($"No object matches '{path}'."),
            0 => throw new InvalidOperationException($"'{path}' exists but is not visible: {List(all)}"),
            _ => throw new InvalidOperationException($"'{path}' matches several visible objects: {List(visible)}"),
        };
    }

    private static string List(IEnumerable<SceneObject> objects) => string.Join(", ", objects.Select(static o => o.Path));

    private static List<SceneObject> Matching(string path)
    {
        // The last segment must equal the object's name. The added slash keeps matches on whole
        // segments: "Menu/Ok" finds "Root/Menu/Ok" but not "Root/MainMenu/Ok".
        var name = path[(path.LastIndexOf('/') + 1)..];
        return Find.All<RectTransform>(includePersistent: true).Select(static r => r.Owner)
            .Where(o => o.Name == name && (o.Path == path || o.Path.EndsWith("/" + path, StringComparison.Ordinal))).ToList();
    }

    private static bool IsVisible(SceneObject target) => VisiblePart(target) is { Width: > 0, Height: > 0 };

    /// <summary>The visible rectangle in pixels, clipped by masks and the window; empty if the object is invisible.</summary>
    private static Rect VisiblePart(SceneObject target)
    {
        if (!target.IsActiveInHierarchy || target.IsPendingDestroy) return default;
        var rect = (RectTransform)target.Transform;
        if (rect.Canvas is not { IsShown: true } || rect.Inherited.Alpha <= 0) return default;
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        var window = EngineHost.Current.Services.Device.ScreenSize;
        // Taking the minimum and maximum of opposite corners keeps the rectangle ordered when a
        // negative scale flips it.
        var min = Vector2.Max(Vector2.Zero, new Vector2(MathF.Min(corners[0].X, corners[2].X), MathF.Min(corners[0].Y, corners[2].Y)));
        var max = Vector2.Min(window, new Vector2(MathF.Max(corners[0].X, corners[2].X), MathF.Max(corners[0].Y, corners[2].Y)));
        if (rect.Inherited.Mask is { } mask)
        {
            min = Vector2.Max(min, mask.WorldRect.Min);
            max = Vector2.Min(max, mask.WorldRect.Max);
        }

        // Clipping can cross the bounds: an object from x 2000 to 2100 in a 1920 wide window gets
        // minimum 2000 and maximum 1920, which counts as invisible.
        return min.X < max.X && min.Y < max.Y ? Rect.FromMinMax(min, max) : default;
    }

    private static Vector2 PressPoint(SceneObject target)
    {
        // The centre of the visible part, so a control half outside the window or its mask is
        // still pressed where it shows.
        var point = VisiblePart(target).Center;
        var hits = new List<UiHit>();
        EventSystem.Current.CollectHits(point, hits);
        var receiver = EventSystem.Current.TargetAt(point);
        // A child of the target may receive the press. The collected hits only choose the error
        // message when nothing receives it.
        if (receiver is not null && receiver.IsWithin(target)) return point;
        if (receiver is not null) throw new InvalidOperationException($"'{target.Path}' is covered by '{receiver.Path}'.");
        throw new InvalidOperationException(hits.Count > 0
            ? $"'{target.Path}' is blocked by an input lock."
            : $"'{target.Path}' cannot be pressed: it has no hit target.");
    }
}
