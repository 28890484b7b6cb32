using System.Collections.Concurrent;
using System.Reflection;

namespace Korvex.Quendel.DevCon;

/// <summary>Finds the methods marked with <see cref="CheatCommandAttribute"/>.</summary>
public sealed class CheatScanner
{
    private const BindingFlags OwnMethods =
        BindingFlags.DeclaredOnly | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance;

    // Searching all types takes longer than the rest of the console's start, and every soft reset repeats it.
    private static readonly ConcurrentDictionary<Type, MethodCommandRegistration[]> _commands = new();
    private static readonly CheatValueConverter _converter = new();

    /// <summary>Builds a new catalogue; throws on a duplicate name.</summary>
    public CheatRegistration Scan(IEnumerable<Type> types)
    {
        var registration = new CheatRegistration();
        foreach (var command in FindCommands(types)) registration.RegisterCommand(command);
        return registration;
    }

    /// <summary>Skips names that the catalogue already has, so the game cannot replace a command of the console.</summary>
    public void AddToCheatConsole(CheatRegistration cheatRegistration, IEnumerable<Type> types)
    {
        foreach (var command in FindCommands(types))
            if (!cheatRegistration.HasCommand(command.Name))
                cheatRegistration.RegisterCommand(command);
    }

    private static IEnumerable<MethodCommandRegistration> FindCommands(IEnumerable<Type> types) =>
        types.SelectMany(static type => _commands.GetOrAdd(type, FindCommands));

    private static MethodCommandRegistration[] FindCommands(Type type) =>
    [
        .. from method in type.GetMethods(OwnMethods)
           let attribute = method.GetCustomAttribute<CheatCommandAttribute>(inherit: false)
           where attribute is not null
           select new MethodCommandRegistration(method, attribute, _converter),
    ];
}
