using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.DevCon;

/// <summary>The terminal's pop-up of completions: one copy of the template per suggestion, one of them selected.</summary>
internal sealed class SuggestionList(SceneObject panel, SceneObject template, Color selectedColor, Action<string> apply)
{
    private readonly List<Label> _labels = [];
    private int _selected;

    public bool IsShown => panel.IsActive;

    public string Selected => _labels[_selected].Text;

    /// <summary>Selects the last entry, which is next to the input. Hides the list when there are no suggestions.</summary>
    public void Show(List<string> suggestions)
    {
        panel.DestroyChildren(except: template);
        _labels.Clear();
        foreach (var suggestion in suggestions)
        {
            var entry = Templates.Instantiate(template, panel);
            entry.Name = suggestion;
            entry.SetActive(true);
            entry.GetComponent<Button>()?.OnClick.AddListener(() => apply(suggestion));
            var label = entry.GetComponentInChildren<Label>(includeInactive: true) ??
                        throw new InvalidOperationException("The suggestion template has no label.");
            label.Text = suggestion;
            _labels.Add(label);
        }

        panel.SetActive(suggestions.Count > 0);
        Select(suggestions.Count - 1);
    }

    public void Hide() => panel.SetActive(false);

    /// <summary>Wraps around at both ends.</summary>
    public void MoveSelection(int step) => Select((_selected + step + _labels.Count) % _labels.Count);

    private void Select(int index)
    {
        _selected = index;
        for (var i = 0; i < _labels.Count; i++) _labels[i].Color = i == index ? selectedColor : Color.White;
    }
}
