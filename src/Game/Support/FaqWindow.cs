using Korvex.Engine.Animation;
using Korvex.Library.Localization;
using Korvex.Quendel.UI.Widgets;

namespace Korvex.Vantor.System.CustomerSupport;

/// <summary>The help window: a tab for each section, and its questions with their answers. It destroys itself when closed.</summary>
public sealed class FaqWindow : Component
{
    private const string Visible = "Visible";
    private const float FadeSeconds = 0.2f;

    private readonly List<SceneObject> _cards = [];

    [Authored] private Animator _animator = null!;
    [Authored] private ScrollView _view = null!;

    /// <summary>Copied for every entry. Its two labels are the question and the answer.</summary>
    [Authored] private SceneObject _entry = null!;

    [Authored] private List<Section> _sections = [];

    public bool IsClosing { get; private set; }

    /// <summary>An unknown or null id opens the first section.</summary>
    public void ShowSection(string? id)
    {
        var section = _sections.Find(candidate => candidate.Id == id) ?? _sections[0];
        Show(section.Entries, section);
    }

    /// <param name="matches">Gets an entry's tags, which are its own id and that of its section.</param>
    public void ShowMatching(Func<string[], bool> matches)
    {
        var entries = _sections.SelectMany(section => section.Entries.Where(entry => matches([section.Id, entry])));
        Show(entries.DefaultIfEmpty("NoMatch"), selected: null);
    }

    public void Close()
    {
        if (IsClosing) return;
        IsClosing = true;
        _animator.SetBool(Visible, false);
        Destroy(Owner, FadeSeconds);
    }

    protected override void OnCreated()
    {
        foreach (var section in _sections) section.Tab.OnValueChanged.AddListener(_ => ShowSection(section.Id));
    }

    private void Show(IEnumerable<string> entries, Section? selected)
    {
        foreach (var section in _sections)
        {
            section.Tab.SetIsOnWithoutNotify(section == selected);
            section.Tab.UpdateState();
        }

        foreach (var card in _cards) DestroyNow(card);
        _cards.Clear();
        var texts = QuendelContainer.Get<ILocaService>();
        var arguments = new Dictionary<string, object> { ["folder"] = Machine.Folders.Persistent };
        foreach (var entry in entries)
        {
            var card = Templates.Instantiate(_entry, _entry.Parent);
            card.Name = entry;
            card.SetActive(true);
            var labels = card.GetComponentsInChildren<PlainLabel>();
            labels[0].Text = texts.Tr($"Faq_{entry}_Question");
            labels[1].Text = texts.Tr($"Faq_{entry}_Answer", arguments);
            _cards.Add(card);
        }

        _view.StopMovement();
        _view.VerticalNormalizedPosition = 1;
        _animator.SetBool(Visible, true);
    }

    /// <summary>A tab and its entries. The texts of an entry X have the ids Faq_X_Question and Faq_X_Answer.</summary>
    public sealed class Section
    {
        public string Id = "";
        public AnimatedToggle Tab = null!;
        public List<string> Entries = [];
    }
}
