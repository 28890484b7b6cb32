/*
 * Groups the registered commands by category, creates a toggle for each group and collects results
 * in one output label. SetService must come first, because InitDevConsole takes the commands,
 * active areas and presets from what it stores. The toggles fill the button area themselves, and
 * their buttons reach the service, the listings and the output through this controller.
 * FlushEntries discards the groups, so the next InitDevConsole reads the commands anew.
 */
using Korvex.Engine;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.DevCon;

/// <summary>The console's button view: a toggle per category, the selected category's commands, and their results.</summary>
public sealed class CheatV2UiController : Component
{
    private const string QaPresetCategory = "QA preset";
    private const int MaxResultCharacters = 20_000;

    [Authored] private CheatV2Category _categoryTemplate = null!;
    [Authored] private SceneObject _categoryParent = null!;
    [Authored] private SceneObject _buttonParentList = null!;
    [Authored] private ToggleGroup _categoryToggleGroup = null!;
    [Authored] private PlainLabel _consoleOutput = null!;
    [Authored] private ScrollView? _outputScrollArea;
    [Authored] private SceneObject? _noButtonsHint;
    private SortedDictionary<string, List<CheatV2CheatInfo>>? _cheatsByCategory;

    public CheatService CheatService { get; private set; } = null!;

    public ICheatConsoleHelper ParameterHelper { get; private set; } = null!;

    public void SetService(CheatService service, ICheatConsoleHelper parameterHelper)
    {
        CheatService = service;
        ParameterHelper = parameterHelper;
    }

    /// <summary>Creates the category toggles unless they exist.</summary>
    public void InitDevConsole()
    {
        _cheatsByCategory ??= GroupCommands();
        // Destruction is deferred, so toggles removed by FlushEntries can still be children here.
        // Counting them would leave the view without categories when it is reopened at once.
        if (_categoryParent.Children.Any(static child => !child.IsPendingDestroy)) return;

        foreach (var (category, cheats) in _cheatsByCategory) AddCategory(category, cheats);
        // Added after the sorted groups, so the presets do not take part in their order. Null
        // means that there are none.
        if (ParameterHelper.GetQaPresetCheatCategory() is { } presets) AddCategory(QaPresetCategory, presets);
    }

    /// <summary>
    /// Removes the categories. The buttons stay, so that the last used commands are still there after reopening.
    /// </summary>
    public void FlushEntries()
    {
        _cheatsByCategory = null;
        _categoryParent.DestroyChildren();
    }

    /// <summary>Adds a result below the earlier ones. The oldest lines are dropped, or each result would be laid out with all before it.</summary>
    public void ShowCheatResult(string stackTrace)
    {
        var text = $"{_consoleOutput.Text}\n{stackTrace}";
        // Cuts after a line break, so that no partial line remains. With 20,500 characters the
        // search starts at 500; a break at 530 keeps the text from 531 on. If no break follows,
        // IndexOf gives -1 and the text is kept whole.
        if (text.Length > MaxResultCharacters) text = text[(text.IndexOf('\n', text.Length - MaxResultCharacters) + 1)..];
        _consoleOutput.Text = text;
        _outputScrollArea?.VerticalNormalizedPosition = 0;
    }

    internal void ShowHint(bool isShown) => _noButtonsHint?.SetActive(isShown);

    private static CheatV2CheatInfo Describe(ICommandRegistration command)
    {
        // A missing default and a default of null both become null, and the button then asks for a
        // value in either case.
        var parameters = command.GetParameters().Select(static parameter => new CheatV2ParameterInfo(
            parameter.Name ?? "", parameter.ParameterType, parameter.HasDefaultValue ? parameter.DefaultValue : null));
        return new CheatV2CheatInfo(command.Name, [.. parameters], command.Name);
    }

    private SortedDictionary<string, List<CheatV2CheatInfo>> GroupCommands()
    {
        // Ordinal order is case-sensitive: "Zoo" comes before "apple".
        var categories = new SortedDictionary<string, List<CheatV2CheatInfo>>(StringComparer.Ordinal);
        foreach (var command in CheatService.GetRegisteredCommands())
        {
            var attribute = command.CheatCommandAttribute;
            // Commands without a category or for an inactive area get no button. The area is
            // tested while grouping, so a change of area shows after the next FlushEntries and
            // InitDevConsole.
            if (string.IsNullOrEmpty(attribute.CheatCategory) || !ParameterHelper.CheatAreaActive(attribute.ActiveArea)) continue;
            categories.TryAdd(attribute.CheatCategory, []);
            categories[attribute.CheatCategory].Add(Describe(command));
        }

        return categories;
    }

    private void AddCategory(string label, List<CheatV2CheatInfo> cheats) =>
        Templates.Instantiate(_categoryTemplate, _categoryParent).Init(label, cheats, _buttonParentList, _categoryToggleGroup, this);
}
