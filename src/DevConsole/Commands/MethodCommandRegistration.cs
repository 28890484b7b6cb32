/*
 * Binds a reflected method to its attribute and turns console words into its arguments.
 * CheatCommandExecutor first calls DoParametersMatch, which converts the words and discards the
 * result, then Invoke, which converts them again. Conversion must therefore stay free of side
 * effects.
 */
using System.Reflection;

namespace Korvex.Quendel.DevCon;

/// <summary>A command that calls a method marked with <see cref="DevCon.CheatCommandAttribute"/>.</summary>
public sealed class MethodCommandRegistration(MethodInfo method, CheatCommandAttribute attribute, CheatValueConverter converter)
    : ICommandRegistration
{
    private readonly ParameterInfo[] _parameters = method.GetParameters();

    public CheatCommandAttribute CheatCommandAttribute => attribute;

    public Type DeclaringType => method.DeclaringType!;

    public string Name => attribute.Name;

    public bool IsStatic => method.IsStatic;

    public ParameterInfo[] GetParameters() => _parameters;

    public object? Invoke(object? instance, string[] callParameters)
    {
        if (!CountMatches(callParameters)) throw new ArgumentException("Number of arguments does not match.");
        // An exception thrown by the command itself arrives wrapped in a
        // TargetInvocationException.
        return method.Invoke(instance, Convert(callParameters));
    }

    public bool DoParametersMatch(string[] parameters)
    {
        if (!CountMatches(parameters)) return false;
        // Run only for its exceptions, which tell the caller which word is malformed.
        Convert(parameters);
        return true;
    }

    /// <summary>
    /// With one required and one optional parameter, one or two arguments pass; zero or three do
    /// not.
    /// </summary>
    private bool CountMatches(string[] arguments) =>
        arguments.Length <= _parameters.Length && arguments.Length >= _parameters.Count(static parameter => !parameter.IsOptional);

    /// <summary>
    /// Arguments bind by position, so only trailing parameters can fall back to their defaults.
    /// </summary>
    private object?[] Convert(string[] arguments) =>
    [
        .. _parameters.Select((parameter, i) =>
            i < arguments.Length ? converter.ConvertTo(parameter.ParameterType, arguments[i]) : parameter.DefaultValue),
    ];
}
