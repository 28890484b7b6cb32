/*
 * Runs a timed count and shows each step on a label or hands it to a value handler. OnCreated
 * finds the target and records any problem; OnStarted builds the number format and shows the start
 * value. StartCounter launches CounterRoutine on a shared runner, and each step goes through
 * UpdateCounter. The elapsed time is kept in _currentTime, which lets a paused count resume, while
 * stopping, resetting or finishing sets it to zero.
 */
using System.Collections;
using System.Globalization;
using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Logging;
using Korvex.Quendel.EditorExtensions.Attributes;

namespace Korvex.Quendel.Gameplay.AnimationTools;

/// <summary>Counts a displayed number from a start value to an end value, in a label or through a value display.</summary>
[SingleOnObject]
public sealed class CounterHandler : Component
{
    private const int MaxPlaces = 5;

    [Authored] private DisplayHandlingOption _displayHandling;
    [Authored, ImplementsIValueHandler] private IValueHandler? _targetValueHandler;
    [Authored] private Graphic? _targetText;
    [Authored] private int _integerPlaces = 1;
    [Authored] private int _decimalPlaces;
    [Authored] private float _startValue;
    [Authored] private float _endValue = 100;
    [Authored] private float _duration = 5;
    [Authored] private Curve _animationCurve = Curve.Rise();
    [Authored] private UpdateType _updateBehaviour;
    [Authored] private float _fixedTimestep = 0.1f;

    /// <summary>
    /// Kept so that PauseCounter stops the routine on the same runner that started it.
    /// </summary>
    private IRoutineRunner? _runner;
    private RoutineHandle? _counterRoutine;
    private float _currentTime;
    private string _valueFormat = "";
    /// <summary>
    /// Set when a limit changes and cleared once a count starts, so the next StartCounter begins
    /// from the start value.
    /// </summary>
    private bool _dirty;
    private string _targetError = "";

    /// <summary>Whether the counter writes to a label or to a value display.</summary>
    public enum DisplayHandlingOption
    {
        HandleDisplayDirectly = 0,
        UseValueHandler = 1,
    }

    /// <summary>The engine step that advances the counter.</summary>
    public enum UpdateType
    {
        OnUpdate = 0,
        OnFixedTimestep = 1,
    }

    public float StartValue { get => _startValue; set => SetLimit(ref _startValue, value); }

    public float EndValue { get => _endValue; set => SetLimit(ref _endValue, value); }

    public float Duration { get => _duration; set => _duration = value; }

    public bool IsPlaying { get; private set; }

    public IValueHandler? TargetValueHandler => IsMissing(_targetValueHandler) ? null : _targetValueHandler;

    private int DecimalPlaces => Math.Clamp(_decimalPlaces, 0, MaxPlaces);

    /// <summary>Resumes a paused count, or starts over if the start or end value has changed.</summary>
    [InspectorButton("Start")]
    public void StartCounter()
    {
        // Resetting also ends a running count, so a call during play restarts it if a limit has
        // changed and is ignored otherwise.
        if (_dirty) ResetCounter();
        if (IsPlaying || ReportTargetError()) return;

        // Set first: with a zero duration the routine ends inside StartRoutine and clears the flag.
        _runner = QuendelContainer.Get<IRoutineRunner>();
        IsPlaying = true;
        _dirty = false;
        _counterRoutine = _runner.StartRoutine(CounterRoutine(_currentTime));
    }

    [InspectorButton("Pause", visibilityFunc: nameof(IsPlaying))]
    public void PauseCounter()
    {
        if (!IsPlaying) return;
        _runner?.StopRoutine(_counterRoutine);
        IsPlaying = false;
    }

    /// <summary>Rewinds the count; the displayed value stays.</summary>
    public void StopCounter()
    {
        // Cleared here because PauseCounter returns early for a count that is already paused,
        // which must be rewound too.
        _currentTime = 0;
        PauseCounter();
    }

    [InspectorButton("Reset")]
    public void ResetCounter()
    {
        UpdateCounter(_startValue);
        StopCounter();
    }

    [InspectorButton("Finish")]
    public void FinishCounter()
    {
        UpdateCounter(_endValue);
        StopCounter();
    }

    /// <summary>
    /// Shows a value without touching the elapsed time, so a running count overwrites it at its
    /// next step.
    /// </summary>
    public void UpdateCounter(float value)
    {
        switch (_displayHandling)
        {
            case DisplayHandlingOption.UseValueHandler:
                if (TargetValueHandler is { } handler) handler.Value = value;
                break;
            case DisplayHandlingOption.HandleDisplayDirectly:
                if (_targetText is Label { IsDestroyed: false } label) Show(label, value);
                break;
            default:
                throw UnknownDisplayHandling();
        }
    }

    /// <summary>
    /// One integer and two decimal places give "0.00", so 7.5 shows as 7.50; three integer places
    /// give 007.50. Without decimals at least one integer digit is kept, and the trailing point of
    /// "0." prints nothing. With decimals the integer part may be empty, so 0.5 can show as .50.
    /// </summary>
    public void CreateFormat() =>
        _valueFormat = new string('0', Math.Clamp(_integerPlaces, DecimalPlaces == 0 ? 1 : 0, MaxPlaces)) + "." + new string('0', DecimalPlaces);

    /// <param name="currentTime">The seconds already counted.</param>
    public IEnumerator CounterRoutine(float currentTime)
    {
        var startTime = Time.ExactSeconds;
        var change = _endValue - _startValue;
        var wait = _updateBehaviour == UpdateType.OnFixedTimestep ? Wait.Seconds(_fixedTimestep) : null;
        // A duration of zero skips the loop, and with it the division by the duration.
        while (_currentTime < _duration && !IsDestroyed)
        {
            UpdateCounter(_startValue + (_animationCurve.Evaluate(_currentTime / _duration) * change));
            yield return wait;
            // Measured from the clock rather than summed per step, so uneven steps do not add up
            // to drift. A count resumed at 2 seconds stands at 3 one second later.
            _currentTime = (float)(Time.ExactSeconds - startTime) + currentTime;
        }

        // Shows the exact end value, whatever the curve returns near its end.
        UpdateCounter(_endValue);
        IsPlaying = false;
        _currentTime = 0;
    }

    protected override void OnCreated()
    {
        var problem = _displayHandling switch
        {
            DisplayHandlingOption.UseValueHandler => FindValueHandler(),
            DisplayHandlingOption.HandleDisplayDirectly => FindText(),
            _ => throw UnknownDisplayHandling(),
        };
        // Stored because StartCounter checks it again: with an invalid target each attempt repeats
        // the warning and does not start.
        _targetError = problem is null ? "" : $"{GetType().FullName} - Invalid target: {problem}";
        ReportTargetError();
    }

    protected override void OnStarted()
    {
        // Must precede the first display, since Show formats with the result.
        CreateFormat();
        UpdateCounter(_startValue);
    }

    /// <summary>
    /// The routine belongs to the shared runner, not to this component, so it has to be stopped
    /// explicitly.
    /// </summary>
    protected override void OnDestroyed() => PauseCounter();

    private void SetLimit(ref float limit, float value)
    {
        // Assigning the value already held does not mark a change, so a paused count can still
        // resume. The flag is only ever added to here, so a second, unchanged assignment does not
        // erase an earlier change.
        _dirty |= Math.Abs(value - limit) > float.Epsilon;
        limit = value;
    }

    private string? FindValueHandler()
    {
        _targetValueHandler = TargetValueHandler ?? GetComponent<IValueHandler>();
        return _targetValueHandler is null ? "IValueHandler is missing" : null;
    }

    private string? FindText()
    {
        // An authored text wins; otherwise a rich label on this object is preferred to a plain
        // one.
        if (IsMissing(_targetText)) _targetText = GetComponent<RichLabel>() ?? (Graphic?)GetComponent<PlainLabel>();
        return _targetText switch
        {
            null => "TargetText is missing!",
            Label => null,
            _ => "TargetText is wrong component type!",
        };
    }

    private bool ReportTargetError()
    {
        if (_targetError == "") return false;
        QuendelLogger.Instance.Warn(_targetError, Owner);
        return true;
    }

    /// <summary>Allocates a string only when the text changes.</summary>
    private void Show(Label label, float value)
    {
        // Adding zero turns a negative zero, which would print as "-0", into zero.
        var rounded = Math.Round((double)value, DecimalPlaces, MidpointRounding.AwayFromZero) + 0.0;
        // Large enough for any finite float: up to 39 integer digits and 5 decimals, plus sign and
        // separator.
        Span<char> buffer = stackalloc char[64];
        rounded.TryFormat(buffer, out var length, _valueFormat, CultureInfo.CurrentCulture);
        if (!buffer[..length].SequenceEqual(label.Text)) label.Text = buffer[..length].ToString();
    }

    private ArgumentOutOfRangeException UnknownDisplayHandling() => new(nameof(_displayHandling), _displayHandling, null);
}
