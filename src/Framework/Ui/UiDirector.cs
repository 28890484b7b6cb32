using System.Diagnostics.CodeAnalysis;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.Input;
using Korvex.Quendel.UI.UiSystem.Loading;
using Korvex.Quendel.UI.UiSystem.Visual;

namespace Korvex.Quendel.UI.UiSystem;

/// <inheritdoc/>
public sealed partial class UiDirector : IUiDirector
{
    private readonly Transform _uiRoot;
    private readonly UiTransitionHandler _transitionHandler;
    private readonly AsyncLock _mutex = new();
    private uint _uiActionCounter;

    /// <param name="setup">Definitions of all states and elements.</param>
    /// <param name="uiCamera">Renders the elements.</param>
    /// <param name="uiRoot">Parent of the elements; defaults to the camera.</param>
    /// <param name="customUiStateVisibilityHandlers">Handlers for custom state visibility configs.</param>
    /// <param name="customUiElementVisibilityHandlers">Handlers for custom element visibility configs.</param>
    /// <param name="customUiElementLoaders">Loaders for custom sources.</param>
    /// <param name="customInputLockStrategies">Strategies for custom input lock configs.</param>
    public UiDirector(
        UiSetup setup,
        Camera uiCamera,
        Transform? uiRoot = null,
        IReadOnlyList<IUiStateVisibilityHandler>? customUiStateVisibilityHandlers = null,
        IReadOnlyList<IUiElementVisibilityHandler>? customUiElementVisibilityHandlers = null,
        IReadOnlyList<IUiElementLoader>? customUiElementLoaders = null,
        IReadOnlyList<IInputLockStrategy>? customInputLockStrategies = null)
    {
        Setup = setup;
        Camera = uiCamera;
        _uiRoot = EngineObject.IsMissing(uiRoot) ? uiCamera.Transform : uiRoot;
        var registry = new UiElementRegistry();
        ElementFactory = new UiElementFactory(_uiRoot, registry, CreateCollection<IUiElementLoader>(
            customUiElementLoaders,
            new SceneUiElementLoader(), new AddressableSceneUiElementLoader(), new AddressableTemplateUiElementLoader()));
        StateFactory = new UiStateFactory(setup.States, ElementFactory, registry);
        LayerManager = new UiLayerManager(
            StateStack, StatelessElementsStack, registry,
            setup.LayerNamePrefix, setup.LayerCount, setup.PlaneDistanceIncrement, setup.PlaneDistanceBetweenStates);
        _transitionHandler = new UiTransitionHandler(
            registry,
            CreateCollection<IUiStateVisibilityHandler>(
                customUiStateVisibilityHandlers,
                new TimedUiStateVisibilityHandler(), new WaitForElementsUiStateVisibilityHandler()),
            CreateCollection<IUiElementVisibilityHandler>(
                customUiElementVisibilityHandlers,
                new AnimatorUiElementVisibilityHandler(), new SceneObjectUiElementVisibilityHandler(),
                new CanvasGroupAlphaUiElementVisibilityHandler()));
        InputLockHandler = new InputLockHandler(
            StateStack, StatelessElementsStack, setup.InputLockStrategyConfig,
            CreateCollection<IInputLockStrategy>(
                customInputLockStrategies,
                new InputLockGraphicsRaycaster(), new InputLockCanvasGroup(), new InputLockEventSystem()));

        // A transition can outlast its action's lock, so update the element's lock state when it ends.
        _transitionHandler.VisibilityChanged += InputLockHandler.UpdateLockStateOfUiElement;
        ElementFactory.Hide = _transitionHandler.SetHidden;
    }

    public event Action<string>? OnGameAreaLoaded;

    public Camera Camera { get; }

    public UiStateStack StateStack { get; } = new();

    public UiStatelessElementsStack StatelessElementsStack { get; } = new();

    public UiLayerManager LayerManager { get; }

    public InputLockHandler InputLockHandler { get; }

    public UiStateFactory StateFactory { get; }

    public UiElementFactory ElementFactory { get; }

    public UiSetup Setup { get; }

    public bool TryGetCurrentActiveState([NotNullWhen(true)] out IUiState? uiState) => (uiState = StateStack.ActiveState) is not null;

    public bool TryGetState<TState>([NotNullWhen(true)] out TState? state)
        where TState : class, IUiState, new() =>
        (state = StateStack.Get<TState>()) is not null;

    /// <summary>Custom items come first.</summary>
    internal static IReadOnlyList<T> CreateCollection<T>(IReadOnlyList<T>? optionalItems, params T[] defaultItems) =>
        optionalItems is { Count: > 0 } ? [.. optionalItems, .. defaultItems] : defaultItems;

    /// <summary>
    /// Wraps every action: locks input synchronously, then waits for earlier actions. Lock reasons are numbered, so that
    /// two actions on the same target do not share a lock.
    /// </summary>
    private async Task<TResult> Run<TResult>(string operation, string? about, Func<InputLock, Task<TResult>> action)
    {
        var what = about is null ? "" : $"({about})";
        using var inputLock = new InputLock($"{nameof(UiDirector)}.{operation}{what}:{_uiActionCounter++}", InputLockHandler);
        using (await _mutex.Lock()) return await action(inputLock);
    }

    private Task Run(string operation, string? about, Func<Task> action) => Run(operation, about, async _ =>
    {
        await action();
        return true;
    });

    /// <summary>Runs an action on an element class; one on a passive element waits for its turn without locking input.</summary>
    private async Task<TResult> Run<TElement, TResult>(string operation, Func<Task<TResult>> action)
    {
        if (!PassiveUiElementAttribute.IsOn(typeof(TElement))) return await Run(operation, typeof(TElement).FullName, _ => action());
        using (await _mutex.Lock()) return await action();
    }

    private Task Run<TElement>(string operation, Func<Task> action) => Run<TElement, bool>(operation, async () =>
    {
        await action();
        return true;
    });

    private static ArgumentOutOfRangeException Unknown(UiTransitionSorting transitionSorting) =>
        new(nameof(transitionSorting), transitionSorting, null);
}
