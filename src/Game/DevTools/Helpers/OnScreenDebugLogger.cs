using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Prototype.Debug;

/// <summary>Shows "key = value" lines over the game, for values that change too fast for the log. Works in the maker program only.</summary>
public sealed class OnScreenDebugLogger : Component
{
    private const float FontSize = 16;
    private const float Margin = 20;
    private const float LineHeight = 24;
    private const float Padding = 6;
    private const int AboveConsole = 200;

    private static readonly HostValue<OnScreenDebugLogger?> _instance = new(static () => null);

    /// <summary>In order of first use. A removed entry is only hidden, so it keeps its place.</summary>
    private readonly OrderedDictionary<string, Line> _lines = [];

    public static void Log(string key, object? value, Color? color = null)
    {
        if (!Environment.IsMakerBuild) return;
        if (IsMissing(_instance.Value)) _instance.Value = CreateOverlay();
        _instance.Value.Show(key, $"{key} = {value}", color ?? Color.White);
    }

    public static void RemoveLog(string key)
    {
        if (IsMissing(_instance.Value) || !_instance.Value._lines.TryGetValue(key, out var line)) return;

        line.Plate.Owner.SetActive(false);
        _instance.Value.Arrange();
    }

    private static OnScreenDebugLogger CreateOverlay()
    {
        var root = new SceneObject("OnScreenDebugger", new RectTransform());
        var canvas = root.AddComponent<Canvas>();
        canvas.RenderKind = CanvasKind.Overlay;
        canvas.SortingOrder = AboveConsole;
        return root.AddComponent<OnScreenDebugLogger>();
    }

    private static T AddGraphic<T>(string name, SceneObject parent)
        where T : Graphic
    {
        var child = new SceneObject(name, new RectTransform());
        child.SetParent(parent, keepWorldPlacement: false);
        var graphic = child.AddComponent<T>();
        graphic.IsHit = false;
        return graphic;
    }

    private void Show(string key, string text, Color color)
    {
        if (!_lines.TryGetValue(key, out var line)) _lines[key] = line = CreateLine(key);
        line.Plate.Owner.SetActive(true);
        line.Label.Text = text;
        line.Label.Color = color;
        line.Plate.SetSize(new Vector2(line.Label.PreferredWidth + 2 * Padding, LineHeight));
        Arrange();
    }

    private Line CreateLine(string key)
    {
        var background = AddGraphic<Image>(key, Owner);
        background.Color = Color.Black.WithAlpha(0.5f);
        var plate = background.Rectangle;
        plate.AnchorMin = plate.AnchorMax = plate.Pivot = Vector2.UnitY;

        var label = AddGraphic<PlainLabel>("Text", plate.Owner);
        label.FontSize = FontSize;
        label.Wraps = false;
        label.Alignment = TextAlignment.Center;
        label.Rectangle.Stretch();
        return new Line(plate, label);
    }

    private void Arrange()
    {
        var row = 0;
        foreach (var (_, line) in _lines)
            if (line.Plate.Owner.IsActive) line.Plate.AnchoredPosition = new Vector2(Margin, -Margin - LineHeight * row++);
    }

    private readonly record struct Line(RectTransform Plate, Label Label);
}
