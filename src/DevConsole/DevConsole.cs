/*
 * Connects the console's views to one CheatService. Init must run first: it creates the service,
 * hands it to the button panel and the terminal, and binds the console in the container. Commands
 * and registrations then go through that service, while visibility is the active state of the
 * header root. A shake toggles that state and also builds or flushes the button panel.
 */
using System.Numerics;
using System.Reflection;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Engine.Input;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core;

namespace Korvex.Quendel.DevCon;

/// <summary>The root component of the console scene. It owns the cheat service and shows the terminal or the button panel.</summary>
public sealed class DevConsole : Component, IDevConsole
{
    private const float CanvasRefreshDelay = 0.01f;

    [Authored] private SceneObject? _headerRoot;
    [Authored] private ConsoleTerminalUI _terminal = null!;
    [Authored] private CheatV2UiController _buttonPanel = null!;
    [Authored] private List<SceneObject> _switchObjects = [];
    [Authored] private ShakeDetector _shakeDetector = null!;
    private Canvas? _canvas;
    private CheatService? _service;

    /// <summary>
    /// Without a header root the console counts as active, and toggling cannot change that.
    /// </summary>
    public bool IsActive => _headerRoot?.IsActive ?? true;

    /// <summary>
    /// Throws before Init, so that early calls fail with a clear message instead of a null
    /// reference.
    /// </summary>
    private CheatService Service => _service ?? throw new InvalidOperationException("The developer console is not initialized.");

    public void Init(ICheatConsoleHelper cheatConsoleHelper, Assembly assembly, bool isPortraitMode)
    {
        _canvas = GetComponent<Canvas>();
        _canvas?.Camera = Camera.Main;
        _service = new CheatService(assembly);
        _buttonPanel.SetService(_service, cheatConsoleHelper);
        _terminal.Init(_service);
        _shakeDetector.RegisterShakeListener(ToggleActiveState);
        Keyboard.Overlay = _headerRoot;
        if (isPortraitMode) _canvas?.ReferenceSize = new Vector2(1080, 1920);
        // Bound last, so whoever resolves the console from the container gets one whose service
        // and views are set up.
        QuendelContainer.Bind<IDevConsole>(this);
    }

    public void RegisterObject<T>(T obj)
        where T : class =>
        Service.RegisterInstanceForCheatSystem(obj);

    /// <summary>
    /// Does nothing before Init, unlike RegisterObject, which throws.
    /// </summary>
    public void UnregisterObject<T>()
        where T : class =>
        _service?.UnregisterInstanceFromCheatSystem<T>();

    /// <summary>Unlike <see cref="OpenConsole"/> and <see cref="CloseConsole"/>, also builds or flushes the button panel.</summary>
    public void ToggleActiveState()
    {
        _headerRoot?.SetActive(!IsActive);
        // IsActive is read again after the switch, so this branch handles a console that has just
        // been hidden.
        if (!IsActive)
        {
            _buttonPanel.FlushEntries();
            return;
        }

        _buttonPanel.InitDevConsole();
        QuendelContainer.Get<IRoutineRunner>().Invoke(RefreshCanvas, CanvasRefreshDelay);
    }

    public void OpenConsole() => _headerRoot?.SetActive(true);

    public void CloseConsole() => _headerRoot?.SetActive(false);

    public void SwitchConsoles()
    {
        // Flips each object separately, so views swap only if they start in opposite states; two
        // active ones would both disappear.
        foreach (var view in _switchObjects) view.SetActive(!view.IsActive);
    }

    public void ExecuteCheat(string input, Action<ICommandResult<object>> validationCallback) => Service.Execute(input, validationCallback);

    public void AddCheatAction(Action<string>? cheatAction) => Service.AdditionalCheatAction += cheatAction;

    public void RemoveCheatAction(Action<string>? cheatAction) => Service.AdditionalCheatAction -= cheatAction;

    public void LogMessage(LogKind logType, string message) => _terminal.LogMessage(logType, message);

    private void RefreshCanvas()
    {
        // The call comes after a delay, during which the canvas may have been destroyed; Init may
        // also have found none.
        if (IsMissing(_canvas)) return;
        _canvas.Enabled = false;
        _canvas.Enabled = true;
    }
}
