/*
 * Connects an editing model, which owns the caret and selection, to the keyboard, the pointer, a
 * label and the field's events. Changes are made in the model first; CommitEdit then copies its
 * text to _text, redraws, and raises the change event if the text differs. While the field has the
 * focus, each update reads the keys and advances the caret's blinking. ShowCaret places the
 * markers and scrolls the label, so it must run after a change to the text, caret or focus.
 */
using System.Numerics;
using Korvex.Engine.Devices;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;

namespace Korvex.Engine.Ui;

/// <summary>
/// A text input field, usually single-line. Enter submits and keeps the focus; Up, Down and Tab are left to other listeners. Put
/// its label under a mask that defines the visible width.
/// </summary>
public sealed class TextField : Selectable, ISubmitHandler, IInitializePotentialDragHandler, IDragHandler
{
    private const float BlinkSeconds = 0.53f;
    private const float CaretWidth = 3;

    [Authored("_textComponent")] private PlainLabel? _label;
    [Authored] private Label? _placeholder;
    [Authored] private string _text = "";
    [Authored] private int _characterLimit;
    [Authored] private bool _hidden;
    [Authored] private bool _multiLine;
    [Authored] private AuthoredEvent<string> _onValueChanged = new();
    [Authored] private AuthoredEvent<string> _onSubmit = new();
    [Authored] private AuthoredEvent<string> _onEndEdit = new();
    private readonly TextEdit _edit = new();
    private KeyRepeat _left = new(Key.Left);
    private KeyRepeat _right = new(Key.Right);
    private KeyRepeat _backspace = new(Key.Backspace);
    private KeyRepeat _delete = new(Key.Delete);
    private Image? _caret;
    private Image? _selection;
    /// <summary>
    /// Seconds into the blink cycle; resetting it to 0 makes the caret visible at once.
    /// </summary>
    private float _blink;
    /// <summary>
    /// The frame in which ReadKeys last ran. OnUpdate and OnSubmit may both call it in one frame,
    /// and without this a typed letter would be inserted twice.
    /// </summary>
    private long _readInFrame;

    /// <summary>Raised only when the text actually changes.</summary>
    public AuthoredEvent<string> OnValueChanged => _onValueChanged;

    public AuthoredEvent<string> OnSubmitted => _onSubmit;

    /// <summary>Raised when the field loses the focus or code ends the editing.</summary>
    public AuthoredEvent<string> OnEndEdit => _onEndEdit;

    public string Text
    {
        get => _text;
        set
        {
            _edit.SetText(value ?? "");
            CommitEdit(notify: true);
        }
    }

    /// <summary>0 for no limit.</summary>
    public int CharacterLimit
    {
        get => _characterLimit;
        set => _edit.Limit = _characterLimit = value;
    }

    /// <summary>The index of the character after the caret. Setting it clears the selection.</summary>
    public int CaretPosition
    {
        get => _edit.Caret;
        set
        {
            _edit.MoveTo(value, extendSelection: false);
            UpdateVisuals();
        }
    }

    public (int Start, int Length) Selection
    {
        get => (_edit.Start, _edit.End - _edit.Start);
        set
        {
            // Start 2 and length 3 put the anchor at 2 and the caret at 5; both are clamped to the
            // text.
            _edit.Select(value.Start, value.Length);
            UpdateVisuals();
        }
    }

    /// <summary>Initializes a field that is built in code.</summary>
    internal void Initialize(PlainLabel label, Label placeholder, TextEntryOptions options)
    {
        (_label, _placeholder, _hidden, _multiLine) = (label, placeholder, options.Hidden, options.MultiLine);
        placeholder.Text = options.Placeholder;
        _edit.Kind = options.Kind;
        // The options use int.MaxValue for no limit, the field uses 0. The limit is set before the
        // text because SetText cuts to it.
        CharacterLimit = options.CharacterLimit == int.MaxValue ? 0 : options.CharacterLimit;
        SetTextWithoutNotify(options.Text);
    }

    public void SetTextWithoutNotify(string text)
    {
        _edit.SetText(text);
        CommitEdit(notify: false);
    }

    /// <summary>Takes the focus and selects all text.</summary>
    public void Focus()
    {
        Select();
        _edit.SelectAll();
        UpdateVisuals();
    }

    public void EndEditing()
    {
        if (HasFocus) EventSystem.Current.Select(null);
    }

    public override void OnSelect()
    {
        base.OnSelect();
        Keyboard.Capture(this);
        _blink = 0;
        UpdateVisuals();
    }

    public override void OnDeselect()
    {
        // The keyboard is released even if the focus flag is already cleared. The check below
        // keeps OnEndEdit from being raised twice for one loss of focus.
        Keyboard.Release(this);
        if (!HasFocus) return;
        base.OnDeselect();
        UpdateVisuals();
        _onEndEdit.Invoke(_text);
    }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (Interactable) MoveCaretTo(e.Position, Keyboard.IsHeld(Key.LeftShift));
    }

    public void OnInitializePotentialDrag(PointerEvent e)
    {
    }

    public void OnDrag(PointerEvent e)
    {
        // The anchor stays where the press left it, so dragging moves only the caret.
        if (Interactable) MoveCaretTo(e.Position, extendSelection: true);
    }

    public void OnSubmit()
    {
        if (!Interactable) return;
        // Text typed in the same frame as Enter must be part of the submitted line.
        ReadKeys();
        if (_multiLine && (Keyboard.IsHeld(Key.LeftShift) || Keyboard.IsHeld(Key.RightShift)))
        {
            // Insert applies the character filter, so a digits-only field drops the line break.
            _edit.Insert("\n");
            CommitEdit(notify: true);
        }
        else _onSubmit.Invoke(_text);
    }

    protected override void OnCreated()
    {
        // The model starts empty and without a limit, so the authored values are copied in before
        // any key is read.
        _edit.Limit = _characterLimit;
        _edit.SetText(_text);
        UpdateVisuals();
    }

    protected override void OnStateChanged() => Dimmer.Show(this, !Interactable);

    protected override void OnUpdate()
    {
        if (!HasFocus) return;
        if (Interactable) ReadKeys();
        _blink += Time.UnscaledDelta;
        ShowCaret();
    }

    private void ReadKeys()
    {
        if (_readInFrame == Time.Frame) return;
        _readInFrame = Time.Frame;
        var (caret, anchor) = (_edit.Caret, _edit.Anchor);
        var shift = Keyboard.IsHeld(Key.LeftShift) || Keyboard.IsHeld(Key.RightShift);

        // Windows reports AltGr, with which many layouts type their letters, as the left Control and the right Alt key.
        var control = (Keyboard.IsHeld(Key.LeftControl) || Keyboard.IsHeld(Key.RightControl)) && !Keyboard.IsHeld(Key.RightAlt);
        // With Control held, typed text is not inserted, but the arrow, deletion, Home and End
        // keys below still work.
        if (control) ReadCommands();
        else if (Keyboard.TypedText is { Length: > 0 } typed) _edit.Insert(typed);
        if (_left.Fires()) _edit.Step(-1, shift);
        if (_right.Fires()) _edit.Step(1, shift);
        if (_backspace.Fires()) _edit.Delete(-1);
        if (_delete.Fires()) _edit.Delete(1);
        if (Keyboard.WentDown(Key.Home)) _edit.MoveTo(0, shift);
        if (Keyboard.WentDown(Key.End)) _edit.MoveTo(_text.Length, shift);
        // A caret move without a text change is committed too, because the markers must be
        // redrawn; CommitEdit raises no event for it.
        if (_edit.Text == _text && caret == _edit.Caret && anchor == _edit.Anchor) return;
        _blink = 0;
        CommitEdit(notify: true);
    }

    private void ReadCommands()
    {
        var clipboard = EngineHost.Current.Services.Clipboard;
        if (Keyboard.WentDown(Key.A)) _edit.SelectAll();
        // A single line cannot show line breaks, so a pasted "a\r\nb" becomes "a b".
        if (Keyboard.WentDown(Key.V)) _edit.Insert(_multiLine ? clipboard.Text : clipboard.Text.ReplaceLineEndings(" "));
        // Hidden text must not reach the clipboard, and an empty selection must not overwrite what
        // is there.
        if (_hidden || _edit.Selected.Length == 0) return;
        if (Keyboard.WentDown(Key.C) || Keyboard.WentDown(Key.X)) clipboard.Text = _edit.Selected;
        // The selection is not empty here, so Delete removes just that, whatever the direction. It
        // must follow the copy, which reads the selection.
        if (Keyboard.WentDown(Key.X)) _edit.Delete(1);
    }

    private void CommitEdit(bool notify)
    {
        // Compared before _text is overwritten. The event comes last, so listeners already see the
        // new text and visuals.
        var changed = _text != _edit.Text;
        _text = _edit.Text;
        UpdateVisuals();
        if (changed && notify) _onValueChanged.Invoke(_text);
    }

    private void MoveCaretTo(Vector2 pixel, bool extendSelection)
    {
        if (IsMissing(_label) || !_label.Rectangle.ScreenPointToLocal(pixel, _label.Canvas?.Camera, out var local)) return;
        _edit.MoveTo(_text.Length == 0 ? 0 : _label.CharacterAt(local), extendSelection);
        _blink = 0;
        ShowCaret();
    }

    private void UpdateVisuals()
    {
        // One bullet per char keeps the label's indices equal to the text's, so CharacterAt and
        // CaretPosition also work on hidden text.
        if (!IsMissing(_label)) _label.Text = _hidden ? new string('•', _text.Length) : _text;
        if (!IsMissing(_placeholder)) _placeholder.Enabled = _text.Length == 0;
        ShowCaret();
    }

    private void ShowCaret()
    {
        // The markers are created on the first focus, so a field that never gets it has none.
        if (IsMissing(_label) || _caret is null && !HasFocus) return;
        _caret ??= CreateMarker("Caret", _label.Color);
        _selection ??= CreateMarker("Selection", new Color(0.12f, 0.49f, 0.45f, 0.3f));
        // The cycle lasts 1.06 seconds with the caret shown in the first half: at 0.6 it is
        // hidden, at 1.2 (remainder 0.14) shown.
        _caret.Owner.SetActive(HasFocus && _blink % (2 * BlinkSeconds) < BlinkSeconds);
        _selection.Owner.SetActive(HasFocus && _edit.Start != _edit.End);
        if (!HasFocus) return;
        var position = _label.CaretPosition(_edit.Caret);
        var height = _label.FontSize * 1.25f;
        PlaceMarker(_caret, position.X, position.X + CaretWidth, position.Y, height);
        // A multi-line selection is highlighted on one line only.
        var (start, end) = (_label.CaretPosition(_edit.Start), _label.CaretPosition(_edit.End));
        PlaceMarker(_selection, start.Y == end.Y ? start.X : position.X, end.X, end.Y, height);
        KeepInView(position.X);
    }

    /// <summary>Scrolls a long line horizontally to keep the caret inside the mask.</summary>
    private void KeepInView(float caret)
    {
        if (_multiLine || _label!.Owner.Parent?.Transform is not RectTransform view) return;
        var position = _label.Rectangle.LocalPosition.X;
        var (min, max) = (view.Rect.XMin, view.Rect.XMax - CaretWidth);
        // The label's position plus the caret's gives the caret in the view's space. With a right
        // limit of 97, a label at 0 and the caret at 120, the shift is -23.
        var shift = position + caret > max ? max - position - caret : position + caret < min ? min - position - caret : 0;
        // After a deletion, scroll back to use the free space at the end.
        var (hidden, room) = (min - position - shift - _label.CaretPosition(0).X, max - position - shift - _label.CaretPosition(_text.Length).X);
        // Moves right by the smaller of the text hidden on the left and the free space on the
        // right: 40 hidden and 15 free give 15. If either is negative, nothing is added.
        shift += MathF.Max(0, MathF.Min(hidden, room));
        if (shift != 0) _label.Rectangle.AnchoredPosition += new Vector2(shift, 0);
    }

    /// <summary>
    /// The marker becomes a child of the label, so it is placed in the label's coordinates and
    /// moves along when KeepInView shifts the label.
    /// </summary>
    private Image CreateMarker(string name, Color color)
    {
        var mark = new SceneObject(name, new RectTransform());
        mark.SetParent(_label!.Owner, keepWorldPlacement: false);
        var image = mark.AddComponent<Image>();
        image.Color = color;
        image.IsHit = false;
        return image;
    }

    private static void PlaceMarker(Image mark, float left, float right, float middle, float height)
    {
        // If the right edge lies left of the left one, the width is 0, not negative.
        mark.Rectangle.SizeDelta = new Vector2(MathF.Max(0, right - left), height);
        // The marker's pivot is its middle, so edges at 10 and 13 put it at 11.5. LocalPosition is
        // used because the label's caret positions are relative to its pivot, not to anchors.
        mark.Rectangle.LocalPosition = new Vector3((left + right) / 2, middle, 0);
    }
}
