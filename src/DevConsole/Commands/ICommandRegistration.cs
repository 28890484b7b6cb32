using System.Reflection;

namespace Korvex.Quendel.DevCon;

/// <summary>One runnable command of the console's catalogue.</summary>
public interface ICommandRegistration
{
    CheatCommandAttribute CheatCommandAttribute { get; }

    Type DeclaringType { get; }

    /// <summary>As declared, not lower-cased.</summary>
    string Name { get; }

    bool IsStatic { get; }

    /// <summary>Converts the arguments and calls the command. Returns null for a command without a result.</summary>
    object? Invoke(object? instance, string[] callParameters);

    ParameterInfo[] GetParameters();

    /// <summary>False for a wrong number of arguments. An argument that cannot be converted throws instead.</summary>
    bool DoParametersMatch(string[] parameters);
}
