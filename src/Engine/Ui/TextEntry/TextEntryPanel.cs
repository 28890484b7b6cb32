/*
 * Builds a modal text entry screen in code and keeps its field and a shared session equal while
 * the session is visible. Open creates the scene objects and calls Build, which lays out the card
 * and wires the buttons. Each frame then has two halves: OnUpdate carries outside changes of the
 * session into the field, and OnLateUpdate carries the field's result back. _synchronized and
 * _selection hold the last exchanged values, which is how an outside change is recognized. The
 * ways out end in Session.Close with a status; Confirm first asks the prompt for a fault.
 */
using System.Numerics;
using Korvex.Engine.Devices;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;

namespace Korvex.Engine.Ui;

/// <summary>
/// A card with one text field over a dimmed screen. OK or Enter confirms, Cancel or Escape cancels, and a click outside the card
/// dismisses it. The session's text stays synchronized in both directions.
/// </summary>
internal sealed class TextEntryPanel : Component
{
    private const float CardWidth = 960;
    private const float Margin = 32;
    /// <summary>
    /// Added to the card's height and taken off again by Face, so the visible strip costs the
    /// content no space.
    /// </summary>
    private const float Edge = 8;
    private const float LineHeight = 64;
    private const float ButtonWidth = 268;
    private const float ButtonHeight = 92;
    private const int LinesOfLongTexts = 4;
    private const float TitleHeight = 48;
    private const float NoteHeight = 34;
    private const float NoteSize = 26;

    private TextField _field = null!;
    /// <summary>
    /// Exists only if the session had a prompt when the panel was built; otherwise null.
    /// </summary>
    private PlainLabel? _fault;
    /// <summary>
    /// The text that Confirm last refused; the fault stays on screen while the field still holds
    /// it.
    /// </summary>
    private string _refused = "";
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
        // Captures the session and not the panel, which is created only further down.
        shade.Owner.AddComponent<DismissArea>().OnClick.AddListener(() => session.Close(TextEntryStatus.LostFocus));
        var panel = root.AddComponent<TextEntryPanel>();
        panel.Build(session);
        return panel;
    }

    protected override void OnUpdate()
    {
        if (Session.Status != TextEntryStatus.Visible) return;
        // Compares with the last exchanged text, so only a change from outside overwrites the
        // field. The text goes first, so that the selection set next applies to the new text.
        if (Session.Text != _synchronized) _field.Text = Session.Text;
        if (_selection != (Session.SelectionStart, Session.SelectionLength)) _field.Selection = (Session.SelectionStart, Session.SelectionLength);
        if (Keyboard.WentDown(Key.Escape)) Session.Close(TextEntryStatus.Canceled);

        // A press outside the field clears the focus; restore it, because this is the only input field.
        if (!_field.HasFocus) _field.Select();
    }

    /// <summary>Runs after the field has processed this frame's keys.</summary>
    protected override void OnLateUpdate()
    {
        if (Session.Status != TextEntryStatus.Visible) return;
        // The field wins here: a session text set since OnUpdate is overwritten. Edits thus reach
        // the session before they are confirmed, and the closing status tells whether they were
        // accepted.
        Session.Text = _synchronized = _field.Text;
        _selection = _field.Selection;
        (Session.SelectionStart, Session.SelectionLength) = _selection;
        // With "abc" refused, the fault remains until the field holds something else, such as
        // "abcd". Typing "abc" again does not bring it back; that takes another Confirm.
        if (_refused != _field.Text) _fault?.Text = "";
    }

    private void Build(TextEntrySession session)
    {
        Session = session;
        var options = session.Options;
        var height = options.MultiLine ? LineHeight * LinesOfLongTexts : LineHeight;
        var above = session.Prompt is null ? 0 : TitleHeight + Margin / 2;
        var below = session.Prompt is null ? 0 : 2 * NoteHeight + Margin / 2;
        var card = Box(Owner, "Card", Color.Parse("#E0CFB4"), 40);
        card.AnchorMin = card.AnchorMax = new Vector2(0.5f, 0.5f);
        // The five margins lie above the title, twice around the text inside the well, above the
        // buttons and below them. With a prompt and one line the height is 64 + 64 + 84 + 160 + 92
        // + 8 = 472, without a prompt 324.
        card.SizeDelta = new Vector2(CardWidth, above + height + below + 5 * Margin + ButtonHeight + Edge);
        var face = Face(card, "#FFFBF3", 40, Edge);
        var well = Box(face.Owner, "Well", Color.Parse("#F4EADA"), 20);
        well.Stretch(Margin);
        // Takes off the title, notes and buttons. On the 472 card the face is 464 high; less two
        // margins and 64 + 84 + 92 + 32, the well keeps 128, which is one line plus two margins.
        well.SizeDelta -= new Vector2(0, above + below + ButtonHeight + Margin);
        // More space is taken below the well than above it, so it moves up by half the difference:
        // (84 + 92 + 32 - 64) / 2 = 72.
        well.AnchoredPosition = new Vector2(0, (below + ButtonHeight + Margin - above) / 2);
        var view = Child(well.Owner, "View");
        view.Stretch(Margin / 2);
        view.Owner.AddComponent<RectMask>();

        _field = well.Owner.AddComponent<TextField>();
        _field.Initialize(Text(view, "Text", options.MultiLine, "#2C3A41"), Text(view, "Placeholder", options.MultiLine, "#5B6970"), options);
        _field.OnSubmitted.AddListener(_ => Confirm());
        if (session.Prompt is { } prompt)
        {
            var title = Line(face, "Title", prompt.Title, top: Margin, TitleHeight, "#2C3A41");
            title.FontSize = 36;
            title.FontStyles = FontStyles.Bold;
            // Half a margin below the well: 32 + 64 + 128 + 16 = 240 from the top of the face.
            var underField = above + height + 3.5f * Margin;
            Line(face, "Rule", prompt.Rule, underField, NoteHeight, "#5B6970").FontSize = NoteSize;
            _fault = Line(face, "Fault", prompt.Fault, underField + NoteHeight, NoteHeight, "#C8472D");
            _fault.FontSize = NoteSize;
            _fault.FontStyles = FontStyles.Bold;
        }

        AddButton(face, "Cancel", side: -1, face: "#F4EADA", edge: "#E0CFB4", text: "#2C3A41").OnClick.AddListener(() => session.Close(TextEntryStatus.Canceled));
        AddButton(face, "OK", side: 1, face: "#1F7D74", edge: "#155A54", text: "#FFFFFF").OnClick.AddListener(Confirm);
        _field.Focus();
        // An empty selection is not applied; the field keeps the position it has after Focus, and
        // the session receives that one below.
        if (session.SelectionLength > 0) _field.Selection = (session.SelectionStart, session.SelectionLength);
        // Starting values for the comparisons. Counting the initial text as refused keeps the
        // prompt's first fault on screen until an edit.
        _synchronized = _refused = _field.Text;
        _selection = _field.Selection;
        (session.SelectionStart, session.SelectionLength) = _selection;
    }

    /// <summary>
    /// Reached from the OK button and from the field's submit event. Without a prompt, or when
    /// FindFault returns null, the text is accepted; otherwise the panel stays open.
    /// </summary>
    private void Confirm()
    {
        if (Session.Prompt?.FindFault(_field.Text) is { } fault)
        {
            _refused = _field.Text;
            // Not null as long as the session had its prompt when Build ran, because the label is
            // made there.
            _fault!.Text = fault;
            return;
        }

        // Copied before closing, because OnLateUpdate copies nothing once the status is no longer
        // Visible.
        Session.Text = _field.Text;
        Session.Close(TextEntryStatus.Done);
    }

    private static Button AddButton(RectTransform parent, string name, int side, string face, string edge, string text)
    {
        var button = Box(parent.Owner, name, Color.Parse(edge), 20);
        button.AnchorMin = button.AnchorMax = new Vector2(0.5f, 0);
        button.SizeDelta = new Vector2(ButtonWidth, ButtonHeight);
        // The side of -1 or 1 gives x = -150 or 150, half of 268 + 32, which leaves one margin
        // between the two buttons.
        button.AnchoredPosition = new Vector2(side * (ButtonWidth + Margin) / 2, Margin + ButtonHeight / 2);
        var label = Text(Face(button, face, 20, edge: 6), "Label", wraps: false, text);
        label.Text = name;
        label.FontSize = 28;
        label.FontStyles = FontStyles.Bold;
        label.Alignment = TextAlignment.Center;
        return button.Owner.AddComponent<Button>();
    }

    /// <summary>Stretches over a box, leaving its bottom edge visible.</summary>
    private static RectTransform Face(RectTransform box, string color, float radius, float edge)
    {
        var face = Box(box.Owner, "Face", Color.Parse(color), radius);
        face.Stretch();
        // With an edge of 8 the face is 8 shorter than its box and moves up by 4, so their tops
        // coincide.
        face.SizeDelta = new Vector2(0, -edge);
        face.AnchoredPosition = new Vector2(0, edge / 2);
        return face;
    }

    /// <summary>A line of text over the width of the field.</summary>
    private static PlainLabel Line(RectTransform card, string name, string text, float top, float height, string color)
    {
        var label = Text(card, name, wraps: false, color);
        label.Text = text;
        var line = label.Rectangle;
        line.AnchorMin = new Vector2(0, 1);
        line.Pivot = new Vector2(0.5f, 1);
        line.AnchoredPosition = new Vector2(0, -top);
        // The width is relative to the card: 960 - 96 = 864, matching the view, which is inset by
        // 32 and then 16 on each side.
        line.SizeDelta = new Vector2(-2 * (Margin + Margin / 2), height);
        return label;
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
