using System.Reflection;
using Korvex.Engine;

namespace Korvex.Quendel.DevCon;

/// <summary>The developer console's public interface. Not bound in the container in release builds.</summary>
public interface IDevConsole
{
    void Init(ICheatConsoleHelper cheatConsoleHelper, Assembly assembly, bool isPortraitMode);

    /// <summary>Registers the target object for the instance commands of <typeparamref name="T"/>.</summary>
    void RegisterObject<T>(T obj)
        where T : class;

    /// <summary>Call it when the object's area is left; the console's reference is weak, but the object may live on for a while.</summary>
    void UnregisterObject<T>()
        where T : class;

    void ToggleActiveState();

    void OpenConsole();

    void CloseConsole();

    /// <summary>Runs a command line; the callback receives both success and failure.</summary>
    void ExecuteCheat(string input, Action<ICommandResult<object>> validationCallback);

    /// <summary>Adds a listener for command lines.</summary>
    void AddCheatAction(Action<string>? cheatAction);

    void RemoveCheatAction(Action<string>? cheatAction);

    void LogMessage(LogKind logType, string message);
}
