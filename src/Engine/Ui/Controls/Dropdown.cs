using Korvex.Engine.Input;

namespace Korvex.Engine.Ui;

/// <summary>
/// One choice out of a list that opens on a press. Content authors the list as a switched-off panel below the control, with
/// one row in it: a button with a label. The row is copied for every option.
/// </summary>
public sealed class Dropdown : Selectable, IPointerClickHandler, ISubmitHandler
{
    private const int ListOrder = 1000;

    [Authored("_captionText")] private Label? _caption;
    [Authored("_template")] private SceneObject? _list;
    [Authored] private SceneObject? _row;
    [Authored] private List<string> _options = [];
    [Authored] private int _value;
    [Authored] private AuthoredEvent<int> _onValueChanged = new();
    private readonly List<SceneObject> _rows = [];

    public AuthoredEvent<int> OnValueChanged => _onValueChanged;

    public IReadOnlyList<string> Options => _options;

    /// <summary>The panel that opens; it begins switched off.</summary>
    public SceneObject? List
    {
        get => _list;
        set => _list = value;
    }

    /// <summary>The row that is copied; the first button of the list when none is named.</summary>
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

    /// <summary>Chooses index 0 and tells nobody.</summary>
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

    public void OnPointerClick(PointerEvent e) => Switch();

    public void OnSubmit() => Switch();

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

    /// <summary>A press anywhere else closes the list.</summary>
    protected override void OnUpdate()
    {
        if (!IsOpen || !PlayerInput.WentDown(MouseButton.Left)) return;
        var hits = EventSystem.Current.Hits;
        if (hits.Count == 0 || !hits[0].Object.IsWithin(Owner)) Close();
    }

    private void Switch()
    {
        if (!IsActiveAndEnabled || !Interactable || IsMissing(_list) || IsMissing(_row)) return;
        if (IsOpen)
        {
            Close();
            return;
        }

        for (var i = 0; i < _options.Count; i++) ShowRow(i);
        for (var i = _options.Count; i < _rows.Count; i++) _rows[i].SetActive(false);
        LiftList();
        _list.SetActive(true);
    }

    private void ShowRow(int index)
    {
        if (index == _rows.Count)
        {
            var made = Templates.Instantiate(_row!, _row!.Parent);
            made.GetComponent<Button>()?.OnClick.AddListener(() => Choose(index));
            _rows.Add(made);
        }

        _rows[index].SetActive(true);
        if (_rows[index].GetComponentInChildren<Label>(includeInactive: true) is { } label) label.Text = _options[index];
    }

    private void Choose(int index)
    {
        Close();
        Value = index;
    }

    /// <summary>The open list lies above everything else of its screen.</summary>
    private void LiftList()
    {
        if (_list!.GetComponent<Canvas>() is not null || ((RectTransform)Transform).Canvas is not { } below) return;
        var canvas = _list.AddComponent<Canvas>();
        canvas.SortingLayer = below.SortingLayer;
        canvas.SortingOrder = below.SortingOrder + ListOrder;
    }
}
