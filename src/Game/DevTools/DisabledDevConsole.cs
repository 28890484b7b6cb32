using System.Reflection;
using Korvex.Quendel.DevCon;

namespace Korvex.Vantor.Global.DevConsole;

/// <summary>No-op console for builds without a developer console.</summary>
public sealed class DisabledDevConsole : IDevConsoleService
{
    public void Init(ICheatConsoleHelper cheatConsoleHelper, Assembly assembly)
    {
    }

    public void Init(ICheatConsoleHelper cheatConsoleHelper, Assembly assembly, bool isPortraitMode)
    {
    }

    public void RegisterObject<T>(T obj)
        where T : class
    {
    }

    public void UnregisterObject<T>()
        where T : class
    {
    }

    public void ToggleActiveState()
    {
    }

    public void OpenConsole()
    {
    }

    public void CloseConsole()
    {
    }

    public void ExecuteCheat(string input, Action<ICommandResult<object>> validationCallback)
    {
    }

    public void AddCheatAction(Action<string>? cheatAction)
    {
    }

    public void RemoveCheatAction(Action<string>? cheatAction)
    {
    }

    public void LogMessage(LogKind logType, string message)
    {
    }
}
