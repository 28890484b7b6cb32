using System.Reflection;
using Korvex.Quendel.DevCon;

namespace Korvex.Vantor.System.ServiceWrappers;

/// <inheritdoc/>
public sealed class DevConsoleService(IDevConsole devConsole) : IDevConsoleService
{
    public void Init(ICheatConsoleHelper cheatConsoleHelper, Assembly assembly) => Init(cheatConsoleHelper, assembly, false);

    public void Init(ICheatConsoleHelper cheatConsoleHelper, Assembly assembly, bool isPortraitMode) =>
        devConsole.Init(cheatConsoleHelper, assembly, isPortraitMode);

    public void RegisterObject<T>(T obj)
        where T : class =>
        devConsole.RegisterObject(obj);

    public void UnregisterObject<T>()
        where T : class =>
        devConsole.UnregisterObject<T>();

    public void ToggleActiveState() => devConsole.ToggleActiveState();

    public void OpenConsole() => devConsole.OpenConsole();

    public void CloseConsole() => devConsole.CloseConsole();

    public void ExecuteCheat(string input, Action<ICommandResult<object>> validationCallback) =>
        devConsole.ExecuteCheat(input, validationCallback);

    public void AddCheatAction(Action<string>? cheatAction) => devConsole.AddCheatAction(cheatAction);

    public void RemoveCheatAction(Action<string>? cheatAction) => devConsole.RemoveCheatAction(cheatAction);

    public void LogMessage(LogKind logType, string message) => devConsole.LogMessage(logType, message);
}
