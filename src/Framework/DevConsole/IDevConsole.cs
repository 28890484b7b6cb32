using System.Reflection;
using Korvex.Engine;

namespace Korvex.Quendel.DevCon;

/// <summary>
/// The developer console as the rest of the program sees it. Release builds have none bound in the container.
/// </summary>
public interface IDevConsole
{
    void Init(ICheatConsoleHelper cheatConsoleHelper, Assembly assembly, bool isPortraitMode);

    /// <summary>The instance commands of class <typeparamref name="T"/> run on this object from now on.</summary>
    void RegisterObject<T>(T obj)
        where T : class;

    void ToggleActiveState();

    void OpenConsole();

    void CloseConsole();

    /// <summary>Runs a command line; every outcome reaches the callback.</summary>
    void ExecuteCheat(string input, Action<ICommandResult<object>> validationCallback);

    /// <summary>Adds a listener for command lines.</summary>
    void AddCheatAction(Action<string>? cheatAction);

    void RemoveCheatAction(Action<string>? cheatAction);

    void LogMessage(LogKind logType, string message);
}
