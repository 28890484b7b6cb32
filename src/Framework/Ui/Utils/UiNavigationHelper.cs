/*
 * Turns a button press into a state operation on the UI director. Execute starts the task from
 * GetUiTask, which picks the operation by the authored action and, except for RemoveActive, calls
 * a generic IUiDirector method with the class that StateType finds. State type, parameters and
 * animation are each held twice: as authored text, and as an object set from code, which wins
 * while it is not null. The director is looked up in the container at each use, so it must be
 * bound before the button is pressed.
 */
using Korvex.Engine;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.Visual;
using Newtonsoft.Json;

namespace Korvex.Quendel.UI.UiSystem.Utils;

/// <summary>The state operations that a <see cref="UiNavigationHelper"/> can run.</summary>
public enum UiNavigationAction
{
    /// <summary>
    /// Zero, so it is also the action of a helper on which none was chosen.
    /// </summary>
    Add = 0,
    Remove = 1,
    RemoveActive = 2,
    SwitchActive = 3,
    SwitchAll = 4,
}

/// <summary>Lets a button open, close or switch states without code of its own.</summary>
public sealed class UiNavigationHelper : Component
{
    [Authored] private UiNavigationAction _navigationAction;
    [Authored] private string _serializedStateType = "";
    [Authored] private string _serializedPopulationParams = "";
    [Authored] private string _serializedAnimation = "";
    [Authored] private UiTransitionTiming _transitionTiming = UiTransitionTiming.ReversedSuccessively;
    [Authored] private UiTransitionSorting _transitionSorting = UiTransitionSorting.Above;

    private Type? _stateType;
    private UiPopulationParams? _populationParams;
    private UiAnimation? _animation;

    public static IUiDirector UiDirector => QuendelContainer.Get<IUiDirector>();

    public UiNavigationAction NavigationAction
    {
        get => _navigationAction;
        set => _navigationAction = value;
    }

    public UiTransitionTiming TransitionTiming
    {
        get => _transitionTiming;
        set => _transitionTiming = value;
    }

    public UiTransitionSorting TransitionSorting
    {
        get => _transitionSorting;
        set => _transitionSorting = value;
    }

    /// <summary>Null when no class has the serialized name.</summary>
    public Type? StateType
    {
        // Only a type set from code is kept; one found by name is searched for again at each read.
        // The pattern accepts exactly one match, so two classes with the same name give null just
        // as none does.
        get => _stateType ?? (TypeRegistry.Find(_serializedStateType, typeof(IUiState)) is [var type] ? type : null);
        set
        {
            _stateType = value;
            _serializedStateType = value?.FullName ?? "";
        }
    }

    /// <summary>
    /// Null whenever StateType is null, and then PopulationParams is null too unless an object was
    /// set from code.
    /// </summary>
    public Type? PopulationParamsType => StateType is { } state ? UiStateTypes.PopulationParamsOf(state) : null;

    /// <summary>Serialized as JSON; null for none.</summary>
    public UiPopulationParams? PopulationParams
    {
        // The target class must come from the state type, because it decides which parameter class
        // the JSON is read into. Without an object set from code, each read builds a new one.
        get => _populationParams
            ?? (PopulationParamsType is { } type ? (UiPopulationParams?)JsonConvert.DeserializeObject(_serializedPopulationParams, type) : null);
        set
        {
            _populationParams = value;
            _serializedPopulationParams = value is null ? "" : JsonConvert.SerializeObject(value);
        }
    }

    /// <summary>Serialized as JSON; null for the default animation.</summary>
    public UiAnimation? Animation
    {
        get => _animation ?? JsonConvert.DeserializeObject<UiAnimation>(_serializedAnimation);
        set
        {
            _animation = value;
            _serializedAnimation = value is null ? "" : JsonConvert.SerializeObject(value);
        }
    }

    /// <summary>Called by the button.</summary>
    public void Execute() => TaskRunner.Start(GetUiTask());

    /// <summary>Fails when the action needs a state and no class has the serialized name.</summary>
    public Task GetUiTask() => _navigationAction switch
    {
        UiNavigationAction.Add =>
            Call(nameof(IUiDirector.AddState), [typeof(UiPopulationParams), typeof(UiAnimation)], [PopulationParams, Animation]),
        UiNavigationAction.Remove => Call(nameof(IUiDirector.RemoveState), [typeof(UiAnimation)], [Animation]),
        UiNavigationAction.RemoveActive => UiDirector.RemoveActiveState(Animation),
        UiNavigationAction.SwitchActive => Switch(nameof(IUiDirector.SwitchActiveState)),
        UiNavigationAction.SwitchAll => Switch(nameof(IUiDirector.SwitchAllStates)),
        var other => throw new ArgumentOutOfRangeException(nameof(NavigationAction), other, null),
    };

    /// <summary>
    /// Both switch operations take the same parameter list, so one lookup serves them. The types
    /// select the overload and the arguments must follow the same order. The compiler does not
    /// check this, so a changed signature in IUiDirector must be repeated here.
    /// </summary>
    private Task Switch(string operation) => Call(
        operation,
        [typeof(UiPopulationParams), typeof(UiTransitionTiming), typeof(UiTransitionSorting), typeof(int), typeof(UiAnimation)],
        [PopulationParams, _transitionTiming, _transitionSorting, 0, Animation]);

    // The state's type is known only at run time, so the generic call is made by reflection.
    private Task Call(string operation, Type[] parameters, object?[] arguments) => StateType is { } state
        ? (Task)typeof(IUiDirector).GetMethod(operation, 1, parameters)!.MakeGenericMethod(state).Invoke(UiDirector, arguments)!
        : Task.FromException(new InvalidOperationException($"There is no UI state '{_serializedStateType}'."));
}
