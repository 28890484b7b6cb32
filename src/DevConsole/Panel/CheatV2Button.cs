/*
 * Turns clicks on a command into a line of text for the command service. A command without
 * parameters runs at once; otherwise the first click builds the selectors, and later clicks fold
 * the same form away or out again. The form's own button leads to ExecuteCheat, which checks each
 * selector's text, joins the texts to the command's name and executes the line. Results go through
 * the category to the shared output. InitCheatButton must run before the first click, because the
 * other methods use what it stores.
 */
using System.Text;
using Korvex.Engine;
using Korvex.Engine.Animation;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.DevCon;

/// <summary>One command of the button panel. A click runs it, or unfolds an input for each of its parameters.</summary>
public sealed class CheatV2Button : Component
{
    private const string ActiveParameter = "Active";

    private static readonly CheatValueConverter _converter = new();

    [Authored] private Label _label = null!;
    [Authored] private Label? _description;
    [Authored] private CheatV2BooleanSelector _booleanSelectorTemplate = null!;
    [Authored] private CheatV2InputSelector _inputSelectorTemplate = null!;
    [Authored] private CheatV2EnumSelector _enumSelectorTemplate = null!;
    [Authored] private CheatV2SelectorPanel _selectorPanelTemplate = null!;
    [Authored] private SceneObject _selectorList = null!;
    [Authored] private Animator _animator = null!;
    [Authored] private SceneObject _additionalInputArrow = null!;
    private CheatV2CheatInfo _cheatInfo;
    private List<(CheatV2ParameterInfo Parameter, ICheatV2Selector Selector)>? _selectors;
    private CheatV2Category _category = null!;
    private CheatV2UiController _controller = null!;

    /// <summary>
    /// False for a null list as well as an empty one. Callback parameters count here, although
    /// CreateSelectors makes no input for them.
    /// </summary>
    private bool HasParameters => _cheatInfo.ParameterInfos is { Count: > 0 };

    public void InitCheatButton(CheatV2CheatInfo cheatInfo, CheatV2Category cheatCategory, CheatV2UiController controller)
    {
        _cheatInfo = cheatInfo;
        _category = cheatCategory;
        _controller = controller;
        Name = cheatInfo.DisplayName;
        _label.Text = cheatInfo.DisplayName;
        _description?.Text = controller.CheatService.FindCommand(cheatInfo.CheatName)?.CheatCommandAttribute.Description ?? "";
        _additionalInputArrow.SetActive(HasParameters);
    }

    public void StartCheatParameterSelection()
    {
        // Comes before the test for parameters, so that a command which runs at once also folds
        // the other forms.
        _category.CloseOtherCheatButtons(this);
        if (!HasParameters)
        {
            ExecuteCheat();
            return;
        }

        _selectorList.SetActive(!_selectorList.IsActive);
        _animator.SetBool(ActiveParameter, _selectorList.IsActive);
        // Built on the first opening and then kept, so that entered values survive folding. Until
        // then the list is null, which ExecuteCheat treats as no arguments.
        _selectors ??= CreateSelectors();
    }

    public void DisableSelectorList()
    {
        _selectorList.SetActive(false);
        _animator.SetBool(ActiveParameter, false);
    }

    /// <summary>The form closes only when the command has succeeded, so that a wrong value can be corrected.</summary>
    public void ExecuteCheat()
    {
        // The command "give" with the values "gold" and "5" becomes the line "give gold 5", in the
        // order of the parameters.
        var line = new StringBuilder(_cheatInfo.CheatName);
        foreach (var (parameter, selector) in _selectors ?? [])
        {
            var value = selector.GetParameterValue() ?? "";
            // The first problem ends the method before anything is executed, and the form stays
            // open with its values.
            if (FindProblem(parameter, value) is { } problem)
            {
                _category.ShowCheatResult($"{parameter.ParameterName}: {problem}");
                return;
            }

            line.Append(' ').Append(value);
        }

        var hasFailed = false;
        _controller.CheatService.Execute(line.ToString(), result =>
        {
            // One error is enough to keep the form open, even if a later result succeeds. The test
            // after the call sees the results that were delivered before Execute returned.
            hasFailed |= result.IsError;
            OnCommandResponse(result);
        });
        if (hasFailed) return;
        foreach (var (_, selector) in _selectors ?? []) selector.ResetValue();
        _selectorList.SetActive(false);
    }

    public void OnCommandResponse(ICommandResult<object> result)
    {
        var text = result.IsError ? result.Error.Message : Describe(result.Unwrap());
        if (text is not null) _category.ShowCheatResult(text);
    }

    /// <summary>
    /// Null means that no line is printed. Of a pair just the text is kept: (false, "not found")
    /// gives "not found". Any other type of result throws.
    /// </summary>
    private static string? Describe(object? value) => value switch
    {
        null => null,
        bool success => CommandResultTexts.Of(success),
        (bool, string text) => text,
        string text => text,
        _ => throw new NotSupportedException($"{CommandResultTexts.UnsupportedType}  {value.GetType().Name}"),
    };

    private static string? FindProblem(CheatV2ParameterInfo parameter, string value)
    {
        // An empty text passes where the parameter has a default. A default of null counts as
        // none, since CheatV2ParameterInfo holds null in both cases.
        if (value.Length == 0) return parameter.DefaultValue is null ? "a value is missing" : null;
        // Blanks separate the arguments in the line, so "red key" could not be told from two
        // values.
        if (value.Contains(' ')) return "commands take no blanks";
        try
        {
            // Converts as a trial and discards the result; the line carries the text itself.
            _converter.ConvertTo(parameter.ParameterType, value);
            return null;
        }
        catch (Exception exception) when (exception is FormatException or OverflowException or ArgumentException)
        {
            return parameter.ParameterType == typeof(int) ? $"'{value}' is not a whole number" : $"'{value}' is not a valid value";
        }
    }

    /// <summary>
    /// Matches Action and Action&lt;T&gt; with one type argument, such as Action&lt;string&gt;.
    /// Action&lt;int, int&gt; has a different generic definition and does not match.
    /// </summary>
    private static bool IsCallback(Type type) =>
        type == typeof(Action) || (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Action<>));

    private List<(CheatV2ParameterInfo Parameter, ICheatV2Selector Selector)> CreateSelectors()
    {
        var panel = Templates.Instantiate(_selectorPanelTemplate, _selectorList);
        panel.Init(this);
        var selectors = new List<(CheatV2ParameterInfo, ICheatV2Selector)>();
        foreach (var parameter in _cheatInfo.ParameterInfos.Where(static parameter => !IsCallback(parameter.ParameterType)))
            selectors.Add((parameter, CreateSelector(parameter, panel.Owner)));
        return selectors;
    }

    private ICheatV2Selector CreateSelector(CheatV2ParameterInfo parameter, SceneObject panel)
    {
        var (name, type, defaultValue) = parameter;
        var listings = _controller.ParameterHelper.GetListingsForParameter(name);
        var isTyped = type == typeof(string) || type == typeof(int) || type == typeof(float);
        // Listed values take precedence over free text: a string, int or float with listings falls
        // through to the drop-down. A bool gets its switch either way.
        if (isTyped && listings is not { Count: > 0 })
        {
            var input = Add(_inputSelectorTemplate);
            input.Init(name, defaultValue);
            return input;
        }

        if (type == typeof(bool))
        {
            var toggle = Add(_booleanSelectorTemplate);
            toggle.Init(name, defaultValue);
            return toggle;
        }

        // An enum's own names replace any listings, and each name maps to itself, so the text
        // shown is also the argument.
        if (type.IsEnum) listings = CheatAutoCompletion.NamesOf(type).ToDictionary(static value => value);
        var choice = Add(_enumSelectorTemplate);
        choice.Init(name, listings ?? new Dictionary<string, string>(), defaultValue);
        return choice;

        T Add<T>(T template)
            where T : Component
        {
            var selector = Templates.Instantiate(template, panel);
            selector.Name = name;
            // Each selector is put at the same index, so a later one stands before the earlier
            // ones. The order of the arguments is unaffected, as it comes from the list in
            // CreateSelectors.
            selector.Owner.SetSiblingIndex(1);
            return selector;
        }
    }
}
