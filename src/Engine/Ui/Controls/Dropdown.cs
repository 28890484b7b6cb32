using Korvex.Engine.Input;

namespace Korvex.Engine.Ui;

/// <summary>
/// Selects one option from a list that opens on click. The list is authored as an inactive child panel containing one row, a
/// button with a label, which is copied for every option. With the row inside a <see cref="ScrollView"/>, a long list scrolls.
/// </summary>
public sealed class Dropdown : Selectable, IPointerClickHandler, ISubmitHandler
{
    private const int ListOrder = 1000;

    [Authored("_captionText")] private Label? _caption;
    [Authored("_template")] private SceneObject? _list;
    [Authored] private SceneObject? _row;
    [Authored] private List<string> _options = [];
    [Authored] private int _value;
    [Authored] private float _maxListHeight = 600;
    [Authored] private AuthoredEvent<int> _onValueChanged = new();
    private readonly List<SceneObject> _rows = [];

    public AuthoredEvent<int> OnValueChanged => _onValueChanged;

    public IReadOnlyList<string> Options => _options;

    /// <summary>The list panel; initially inactive.</summary>
    public SceneObject? List
    {
        get => _list;
        set => _list = value;
    }

    /// <summary>The row template; defaults to the first button in the list.</summary>
    public SceneObject? Row
    {
        get => _row;
        set => _row = value;
    }

    public bool IsOpen => !IsMissing(_list) && _list.IsActive;

    /// <summary>Index of the chosen option.</summary>
    public int Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, Math.Max(0, _options.Count - 1));
            if (_value == value) return;
            _value = value;
            RefreshShownValue();
            _onValueChanged.Invoke(value);
        }
    }

    /// <summary>Removes all options and resets the value to 0, without raising the event.</summary>
    public void ClearOptions()
    {
        _options.Clear();
        _value = 0;
        RefreshShownValue();
    }

    public void AddOptions(IEnumerable<string> options)
    {
        _options.AddRange(options);
        RefreshShownValue();
    }

    public void SetValueWithoutNotify(int value)
    {
        _value = Math.Clamp(value, 0, Math.Max(0, _options.Count - 1));
        RefreshShownValue();
    }

    public void RefreshShownValue()
    {
        if (!IsMissing(_caption)) _caption.Text = _value < _options.Count ? _options[_value] : "";
    }

    public void OnPointerClick(PointerEvent e) => ToggleList();

    public void OnSubmit() => ToggleList();

    public void Close()
    {
        if (IsOpen) _list!.SetActive(false);
    }

    protected override void OnCreated()
    {
        RefreshShownValue();
        if (IsMissing(_list)) return;
        _list.SetActive(false);
        if (IsMissing(_row)) _row = _list.GetComponentInChildren<Button>(includeInactive: true)?.Owner;
        _row?.SetActive(false);
    }

    protected override void OnStateChanged() => Dimmer.Show(this, !Interactable);

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Close();
    }

    /// <summary>Closes the list on a press outside the control.</summary>
    protected override void OnUpdate()
    {
        if (!IsOpen || !PlayerInput.WentDown(MouseButton.Left)) return;
        var hits = EventSystem.Current.Hits;
        if (hits.Count == 0 || !hits[0].Object.IsWithin(Owner)) Close();
    }

    private void ToggleList()
    {
        if (!IsActiveAndEnabled || !Interactable || IsMissing(_list) || IsMissing(_row)) return;
        if (IsOpen)
        {
            Close();
            return;
        }

        for (var i = 0; i < _options.Count; i++) ShowRow(i);
        for (var i = _options.Count; i < _rows.Count; i++) _rows[i].SetActive(false);
        RaiseList();
        _list.SetActive(true);
        FitList((RectTransform)_list.Transform);
    }

    /// <summary>Sizes a scrolling list to its rows, up to the limit, and scrolls the chosen one into view.</summary>
    private void FitList(RectTransform list)
    {
        if (list.Owner.GetComponentInChildren<ScrollView>() is not { Content: { } rows } view) return;
        LayoutPass.Run(rows);
        var margins = list.Size.Y - view.Viewport.Size.Y;
        list.SetHeight(MathF.Min(rows.Size.Y + margins, _maxListHeight));
        view.VerticalNormalizedPosition = 1 - _value / MathF.Max(1, _options.Count - 1);
    }

    private void ShowRow(int index)
    {
        if (index == _rows.Count)
        {
            var row = Templates.Instantiate(_row!, _row!.Parent);
            row.GetComponent<Button>()?.OnClick.AddListener(() => Choose(index));
            _rows.Add(row);
        }

        _rows[index].SetActive(true);
        if (_rows[index].GetComponentInChildren<Label>(includeInactive: true) is { } label) label.Text = _options[index];
    }

    private void Choose(int index)
    {
        Close();
        Value = index;
    }

    /// <summary>Gives the list its own canvas, so that it is drawn above the rest of its screen.</summary>
    private void RaiseList()
    {
        if (_list!.GetComponent<Canvas>() is not null || ((RectTransform)Transform).Canvas is not { } below) return;
        var canvas = _list.AddComponent<Canvas>();
        canvas.SortingLayer = below.SortingLayer;
        canvas.SortingOrder = below.SortingOrder + ListOrder;
    }
}
