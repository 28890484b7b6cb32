using System.Numerics;
using Korvex.Engine.Devices;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;

namespace Korvex.Engine.Ui;

/// <summary>
/// A card with one text field over a dimmed screen. Enter confirms, Escape cancels, and a press outside the card dismisses it.
/// The session's text stays synchronized in both directions.
/// </summary>
internal sealed class TextEntryPanel : Component
{
    private const float CardWidth = 960;
    private const float Margin = 32;
    private const float Edge = 8;
    private const float LineHeight = 64;
    private const int LinesOfLongTexts = 4;

    private TextField _field = null!;
    private RectTransform _card = null!;
    private string _synchronized = "";
    private (int, int) _selection;

    public TextEntrySession Session { get; private set; } = null!;

    public static TextEntryPanel Open(TextEntrySession session)
    {
        var root = new SceneObject("Text entry", new RectTransform());
        Scenes.Keep(root);
        var canvas = root.AddComponent<Canvas>();
        canvas.SortingOrder = short.MaxValue;
        root.AddComponent<GraphicRaycaster>();
        var shade = Child(root, "Shade");
        shade.Stretch();
        shade.Owner.AddComponent<Backdrop>().Color = Color.Parse("#26343B94");
        var panel = root.AddComponent<TextEntryPanel>();
        panel.Build(session);
        return panel;
    }

    protected override void OnUpdate()
    {
        if (Session.Status != TextEntryStatus.Visible) return;
        if (Session.Text != _synchronized) _field.Text = Session.Text;
        if (_selection != (Session.SelectionStart, Session.SelectionLength)) _field.Selection = (Session.SelectionStart, Session.SelectionLength);
        if (Keyboard.WentDown(Key.Escape)) Session.Close(TextEntryStatus.Canceled);
        else if (PlayerInput.WentDown(MouseButton.Left) && !IsOverCard()) Session.Close(TextEntryStatus.LostFocus);
    }

    /// <summary>Runs after the field has processed this frame's keys.</summary>
    protected override void OnLateUpdate()
    {
        if (Session.Status != TextEntryStatus.Visible) return;
        Session.Text = _synchronized = _field.Text;
        _selection = _field.Selection;
        (Session.SelectionStart, Session.SelectionLength) = _selection;
    }

    private void Build(TextEntrySession session)
    {
        Session = session;
        var options = session.Options;
        var height = options.MultiLine ? LineHeight * LinesOfLongTexts : LineHeight;
        _card = Box(Owner, "Card", Color.Parse("#E0CFB4"), 40);
        _card.AnchorMin = _card.AnchorMax = new Vector2(0.5f, 0.7f);
        _card.SizeDelta = new Vector2(CardWidth, height + 4 * Margin + Edge);
        var face = Box(_card.Owner, "Face", Color.Parse("#FFFBF3"), 40);
        face.Stretch();
        face.SizeDelta = new Vector2(0, -Edge);
        face.AnchoredPosition = new Vector2(0, Edge / 2);
        var well = Box(face.Owner, "Well", Color.Parse("#F4EADA"), 20);
        well.Stretch(Margin);
        var view = Child(well.Owner, "View");
        view.Stretch(Margin / 2);
        view.Owner.AddComponent<RectMask>();

        _field = well.Owner.AddComponent<TextField>();
        _field.Initialize(Text(view, "Text", options.MultiLine, "#2C3A41"), Text(view, "Placeholder", options.MultiLine, "#5B6970"), options);
        _field.OnSubmitted.AddListener(text =>
        {
            session.Text = text;
            session.Close(TextEntryStatus.Done);
        });
        _field.Focus();
        if (session.SelectionLength > 0) _field.Selection = (session.SelectionStart, session.SelectionLength);
        _synchronized = _field.Text;
        _selection = _field.Selection;
        (session.SelectionStart, session.SelectionLength) = _selection;
    }

    private bool IsOverCard()
    {
        var hits = EventSystem.Current.Hits;
        return hits.Count > 0 && hits[0].Object.IsWithin(_card.Owner);
    }

    private static PlainLabel Text(RectTransform view, string name, bool wraps, string color)
    {
        var rect = Child(view.Owner, name);
        rect.Stretch();
        var label = rect.Owner.AddComponent<PlainLabel>();
        label.FontSize = 40;
        label.Wraps = wraps;
        label.Anchor = wraps ? TextAnchor.Top : TextAnchor.Middle;
        label.Color = Color.Parse(color);
        label.IsHit = false;
        return label;
    }

    private static RectTransform Box(SceneObject parent, string name, Color color, float radius)
    {
        var rect = Child(parent, name);
        var image = rect.Owner.AddComponent<Image>();
        image.Color = color;
        image.CornerRadius = radius;
        return rect;
    }

    private static RectTransform Child(SceneObject parent, string name)
    {
        var rect = new RectTransform();
        new SceneObject(name, rect).SetParent(parent, keepWorldPlacement: false);
        return rect;
    }
}
