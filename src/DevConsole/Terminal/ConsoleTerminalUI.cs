/*
 * Takes command lines from a text field, runs them through the command service and prints the
 * answers. OnSubmitCommand records the line and executes it, and results return through
 * OnCommandResponse. Printed text ends in AppendMessage, which marks the output as dirty; OnUpdate
 * then writes it to the label, at most once per frame. Typing goes through OnInputEdited, which
 * expands variables and refreshes the suggestions, while SetInput changes the field without
 * either. Init must run before the first command or edit.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;

namespace Korvex.Quendel.DevCon;

/// <summary>The console's text view: results and log lines above an input field with history, suggestions and variables.</summary>
public sealed class ConsoleTerminalUI : Component
{
    private const int MinLengthForSuggestions = 3;

    [Authored] private RichLabel _commandOutput = null!;
    [Authored] private TextField _commandInputField = null!;
    [Authored] private ScrollView? _scrollArea;
    [Authored] private SceneObject? _autoCompletePanel;
    [Authored] private int _historyLength = 20;
    [Authored] private string _inputPrompt = "] ";
    [Authored] private Color _inputColor = new(0.784f, 0.784f, 0.784f);
    [Authored] private Color _defaultOutputColor = Color.White;
    [Authored] private Color _warningOutputColor = new(1, 0.922f, 0.016f);
    [Authored] private Color _errorOutputColor = new(0.443f, 0.09f, 0.09f);
    [Authored] private Color _debugOutputColor = new(0.619f, 0, 0.619f);
    [Authored] private Color _selectedSuggestionColor = Color.Green;

    /// <summary>0 for no limit.</summary>
    [Authored] private int _maxLines;

    private readonly TerminalOutput _output = new();
    private readonly TerminalVariables _variables = new();
    private readonly List<string> _history = [];
    private CheatService _cheatService = null!;
    private SuggestionList? _suggestions;
    private string _textBeforeEdit = "";
    private int _historyIndex = -1;
    private bool _disableAutoScroll;
    private bool _isOutputDirty;
    private bool _wantsFocus;

    /// <summary>Everything printed so far, as rich text.</summary>
    public string Output => _output.ToString();

    public void Init(CheatService service)
    {
        _cheatService = service;
        if (_autoCompletePanel?.FindChild("Template") is { } template)
            _suggestions = new SuggestionList(_autoCompletePanel, template, _selectedSuggestionColor, ApplySuggestion);
        else if (_autoCompletePanel is not null) EngineLog.Error("No autocomplete template available - Disabling autocompletion");
        _commandInputField.OnValueChanged.AddListener(OnInputEdited);
        // Hands over this instance because the methods marked with CheatCommand below are not
        // static and need an object to run on.
        service.RegisterInstanceForCheatSystem(this);
        Close();
    }

    public void Open() => Owner.SetActive(true);

    public void Close() => Owner.SetActive(false);

    public void LogMessage(LogKind logType, string message)
    {
        Color? color = logType switch
        {
            LogKind.Error or LogKind.Exception => _errorOutputColor,
            LogKind.Assert => _debugOutputColor,
            LogKind.Warning => _warningOutputColor,
            LogKind.Log => _defaultOutputColor,
            _ => null,
        };
        // Kinds without a colour above are dropped without a line.
        if (color is { } known) AppendMessage(known, message);
    }

    /// <summary>Appends rich text as it is.</summary>
    public void AppendMessage(string input)
    {
        _output.Append(input, _maxLines);
        _isOutputDirty = true;
    }

    /// <summary>Appends plain text: log lines and results quote players and servers, who must not be able to open tags.</summary>
    public void AppendMessage(Color color, string input)
    {
        // One tag per line, so that dropping old lines never cuts a tag in half.
        var hex = color.ToString()[..7];
        // Escaping comes before the tags are added, so that they stay the only working ones.
        // Trailing breaks are removed first: "a\nb\n" gives two lines, not a third empty one. An
        // empty input still prints one blank line.
        foreach (var line in Markup.Escape(input).ReplaceLineEndings("\n").TrimEnd('\n').Split('\n'))
            AppendMessage($"<color={hex}>{line}</color>\n");
    }

    public void OnSubmitCommand()
    {
        // The field submits on both Enter keys, but the keypad's one picks a suggestion.
        if (_suggestions is { IsShown: true } && Keyboard.WentDown(Key.KeypadEnter)) return;

        var line = _commandInputField.Text;
        SetInput("");
        // A submission resumes auto-scrolling, so the answer comes into view even if the user had
        // scrolled up.
        _disableAutoScroll = false;
        if (line.Length == 0)
        {
            _commandInputField.EndEditing();
            return;
        }

        // Remembered before it runs, so that a line which fails can be recalled and corrected.
        Remember(line);
        AppendMessage(_inputColor, _inputPrompt + line);
        _cheatService.Execute(line, OnCommandResponse);
    }

    public void OnEditEnd()
    {
        // An edit also ends when another element takes the selection, and a half-typed line must
        // not run then.
        if (!EventSystem.Current.IsChangingSelection) OnSubmitCommand();
    }

    public void CheatButtonSubmit(string cheat)
    {
        SetInput(cheat);
        OnSubmitCommand();
    }

    public void OnCommandResponse(ICommandResult<object> result)
    {
        if (result.IsError)
        {
            AppendMessage(_errorOutputColor, result.Error.Message);
            return;
        }

        // The colour carries the success flag: (false, "not found") prints its text in red. Null
        // prints nothing.
        switch (result.Unwrap())
        {
            case null: break;
            case bool success: AppendMessage(success ? Color.Green : Color.Red, CommandResultTexts.Of(success)); break;
            case (bool success, string text): AppendMessage(success ? Color.Green : Color.Red, text); break;
            case string text: AppendMessage(_defaultOutputColor, text); break;
            default: throw new NotSupportedException(CommandResultTexts.UnsupportedType);
        }
    }

    /// <summary>Suspends auto-scrolling while the user reads older lines.</summary>
    public void OnScroll(Vector2 position)
    {
        if (_scrollArea is null) return;
        // In units: output that fits the view reports the top position, and the bottom is never exactly 0.
        var hiddenHeight = _scrollArea.ContentBounds.Height - _scrollArea.Viewport.Size.Y;
        // With 1,000 units of content in a view of 400, 600 are hidden: position 0.5 lies 300
        // units above the bottom and suspends scrolling, while 0.001 lies 0.6 above it and does
        // not. If the content is shorter than the view, the product is not positive, so scrolling
        // stays on.
        _disableAutoScroll = position.Y * hiddenHeight > 1;
    }

    public void DisplayWaitingInConsole(float seconds) => AppendMessage(_defaultOutputColor, $"Waiting for {seconds} Seconds...");

    public void DisplayScriptStartedExecution(string scriptName) =>
        AppendMessage(new Color(0, 1, 1), $"The script {scriptName} Started Execution...");

    [CheatCommand("clear", "Clears all text from the console.", "", GameArea.Global)]
    public void Clear()
    {
        _output.Clear();
        _isOutputDirty = true;
    }

    [CheatCommand("SetCustomVariable", "Sets to a variable #key a value", "", GameArea.Global)]
    public void SetCustomVariable(string key, string value) =>
        AppendMessage(_inputColor, $"Assigned '{value}' to variable {_variables.Set(key, value)}");

    /// <summary>
    /// Requests the focus on each opening; the next OnUpdate takes it.
    /// </summary>
    protected override void OnEnabled() => _wantsFocus = true;

    protected override void OnUpdate()
    {
        if (_wantsFocus) FocusInput();
        if (_commandInputField.HasFocus) ReadKeys();
        // Comes last, so that lines printed earlier in the same update are shown by it.
        if (_isOutputDirty) ShowOutput();
    }

    private void FocusInput()
    {
        _wantsFocus = false;
        _commandInputField.Select();
        _commandInputField.CaretPosition = _commandInputField.Text.Length;
    }

    private void ReadKeys()
    {
        // Up wins if both arrows go down in the same frame. The step moves through the suggestions
        // while they are shown, and through the history otherwise.
        var step = Keyboard.WentDown(Key.Up) ? -1 : Keyboard.WentDown(Key.Down) ? 1 : 0;
        if (_suggestions is { IsShown: true })
        {
            if (step != 0) _suggestions.MoveSelection(step);
            if (Keyboard.WentDown(Key.Tab) || Keyboard.WentDown(Key.KeypadEnter)) ApplySuggestion(_suggestions.Selected);
        }
        else if (step != 0 && _historyIndex + step >= 0 && _historyIndex + step < _history.Count)
        {
            _historyIndex += step;
            SetInput(_history[_historyIndex]);
        }
    }

    private void ShowOutput()
    {
        _isOutputDirty = false;
        // Each printed message line ends with a break, and the last one would show as an empty
        // line at the bottom.
        _commandOutput.Text = Output.TrimEnd('\n');
        if (!_disableAutoScroll) _scrollArea?.VerticalNormalizedPosition = 0;
    }

    private void Remember(string line)
    {
        // A length of 0 or less turns the history off. Otherwise the oldest line makes room once
        // the limit is reached.
        if (_historyLength <= 0) return;
        if (_history.Count >= _historyLength) _history.RemoveAt(0);
        _history.Add(line);
        _historyIndex = _history.Count;
    }

    private void OnInputEdited(string text)
    {
        // Expansion compares the text before and after the edit, so _textBeforeEdit must follow
        // every change to the field; SetInput updates it as well.
        var expanded = _variables.Expand(_textBeforeEdit, text);
        if (expanded != text)
        {
            // Moves the caret by as much as the text grew: at 5 in a text of 5 that expands to 9,
            // it goes to 9. The clamp keeps it inside a text that shrank.
            var caret = _commandInputField.CaretPosition + expanded.Length - text.Length;
            // A notifying change would call this method again.
            _commandInputField.SetTextWithoutNotify(expanded);
            _commandInputField.CaretPosition = Math.Clamp(caret, 0, expanded.Length);
        }

        _textBeforeEdit = expanded;
        // The length is measured after expansion. Below three characters an empty list is passed,
        // which replaces suggestions from the longer text.
        _suggestions?.Show(expanded.Length < MinLengthForSuggestions ? [] : CheatAutoCompletion.AutoCompleteCommand(_cheatService, expanded));
    }

    private void ApplySuggestion(string suggestion)
    {
        var text = _commandInputField.Text;
        // Replaces the last word: "give go" with "gold" becomes "give gold". Without a blank,
        // LastIndexOf gives -1, the kept part is empty and the suggestion replaces the whole text.
        SetInput(text[..(text.LastIndexOf(' ') + 1)] + suggestion);
        // Selects the field again in an update, with the caret at the end, so that typing can go
        // on.
        _wantsFocus = true;
    }

    /// <summary>Does not count as an edit: suggestions for a recalled line would take the arrow keys away from the history.</summary>
    private void SetInput(string text)
    {
        _textBeforeEdit = text;
        _commandInputField.SetTextWithoutNotify(text);
        _commandInputField.CaretPosition = text.Length;
        _suggestions?.Hide();
    }
}
