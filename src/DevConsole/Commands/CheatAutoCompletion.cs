namespace Korvex.Quendel.DevCon;

/// <summary>Suggests completions for the last word of a line: command names, or the values of a bool or enum parameter.</summary>
public static class CheatAutoCompletion
{
    public static List<string> AutoCompleteCommand(CheatService cheatService, string commandInput)
    {
        var pieces = commandInput.Split(' ');
        var candidates = pieces.Length == 1
            ? cheatService.GetRegisteredCommands().Select(static command => command.Name)
            : ValuesOf(cheatService.FindCommand(pieces[0])?.GetParameters().ElementAtOrDefault(pieces.Length - 2)?.ParameterType);
        return [.. candidates.Where(candidate => candidate.StartsWith(pieces[^1], StringComparison.OrdinalIgnoreCase))];
    }

    /// <summary>In declaration order, whereas <see cref="Enum.GetNames(Type)"/> sorts by value.</summary>
    internal static IEnumerable<string> NamesOf(Type enumType) =>
        enumType.GetFields().Where(static field => field.IsStatic).Select(static field => field.Name);

    private static IEnumerable<string> ValuesOf(Type? type) =>
        type == typeof(bool) ? [bool.TrueString, bool.FalseString] : type is { IsEnum: true } ? NamesOf(type) : [];
}
