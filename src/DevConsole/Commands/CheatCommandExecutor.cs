namespace Korvex.Quendel.DevCon;

/// <summary>Finds a command and the object it runs on, and runs it.</summary>
public sealed class CheatCommandExecutor(CheatRegistration registration, CheatInstanceRegistry instances)
{
    private const string ParametersDoNotMatch =
        "Parameters do not match or the paramter type for the method could not be converted to from a string. " +
        "You may need to add a conversion in the cheatValueConverter.ConvertTo() method.";

    /// <summary>
    /// Rejections are reported to the callback. Exceptions from a conversion or from the command propagate to the caller.
    /// </summary>
    public void Execute(string commandName, string[] parameters, Action<ICommandResult<object>> callback) =>
        callback(Run(commandName, parameters));

    public void RegisterInstanceWithCheatSystem() => instances.RegisterInstance(this);

    private static CommandError<object> Refuse(string message) => new(new InvalidOperationException(message));

    private ICommandResult<object> Run(string commandName, string[] parameters)
    {
        if (registration.FindCommand(commandName) is not { } command) return Refuse($"No command \"{commandName}\" registered.");
        if (!command.DoParametersMatch(parameters)) return Refuse(ParametersDoNotMatch);
        if (command.IsStatic) return new CommandResult<object>(command.Invoke(null, parameters));
        if (!instances.IsRegistered(command.DeclaringType)) return Refuse($"No instance \"{command.DeclaringType.Name}\" is registered.");
        return new CommandResult<object>(command.Invoke(instances.GetInstance(command.DeclaringType), parameters));
    }
}
