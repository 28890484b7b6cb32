using System.Reflection;

namespace Korvex.Quendel.DevCon;

/// <summary>Owns the command catalogue and runs command lines for the terminal and the button panel.</summary>
public class CheatService
{
    private readonly CheatScanner _scanner = new();
    private readonly CheatInstanceRegistry _instances = new();
    private readonly CommandParser _parser = new();
    private readonly CheatRegistration _registration;
    private readonly CheatCommandExecutor _executor;

    /// <summary>With the console's own commands only.</summary>
    public CheatService()
    {
        _registration = _scanner.Scan(typeof(CheatService).Assembly.GetTypes());
        _executor = new CheatCommandExecutor(_registration, _instances);
    }

    public CheatService(Assembly gameCodeAssembly)
        : this() =>
        _scanner.AddToCheatConsole(_registration, gameCodeAssembly.GetTypes());

    /// <summary>Called with every line that ran or was refused without an exception.</summary>
    public Action<string>? AdditionalCheatAction { get; set; }

    /// <summary>Every outcome reaches the callback; an exception in the callback itself is reported by a second call.</summary>
    public void Execute(string input, Action<ICommandResult<object>> validationCallback)
    {
        try
        {
            var command = _parser.Parse(input);
            _executor.Execute(command.CommandName, command.Arguments, validationCallback);
            AdditionalCheatAction?.Invoke(input);
        }
        catch (Exception exception)
        {
            validationCallback(new CommandError<object>(exception));
        }
    }

    public virtual ICommandRegistration[] GetRegisteredCommands() => _registration.GetAllCommands();

    public ICommandRegistration? FindCommand(string commandName) => _registration.FindCommand(commandName);

    public void RegisterInstanceForCheatSystem<T>(T objectToRegister)
        where T : class =>
        _instances.RegisterInstance(objectToRegister);

    public void UnregisterInstanceFromCheatSystem<T>() => _instances.Unregister<T>();

    /// <summary>Registers the service, its catalogue and its executor, so that their own commands can run.</summary>
    public void RegisterInstancesWithCheatSystem()
    {
        _instances.RegisterInstance(this);
        _instances.RegisterInstance(_registration);
        _executor.RegisterInstanceWithCheatSystem();
    }

    public void RemoveAllInstanceReferences()
    {
        _instances.RemoveAllReferences();
        RegisterInstancesWithCheatSystem();
    }

    public bool IsCheatStringValid(string cheat) => !string.IsNullOrEmpty(cheat) && IsCommandValid(_parser.Parse(cheat));

    public bool IsCommandValid(ParsedCommand parsedCommand)
    {
        try
        {
            return FindCommand(parsedCommand.CommandName)?.DoParametersMatch(parsedCommand.Arguments) ?? false;
        }
        catch (Exception exception) when (exception is FormatException or OverflowException or ArgumentException)
        {
            return false;
        }
    }
}
