using System.Reflection;

namespace Korvex.Engine;

/// <summary>Which argument an authored call passes to its method.</summary>
public enum EventArgument
{
    None,

    /// <summary>The constant given in the content file.</summary>
    Fixed,

    /// <summary>The control's new value.</summary>
    Value,
}

/// <summary>An event binding from content: calls a public method of a component, or sets an object's active flag.</summary>
public sealed class EventCall
{
    /// <summary>A component, or a scene object whose active flag is set.</summary>
    public EngineObject? Target;

    public string Method = "";

    public EventArgument Argument;

    public object? Fixed;

    /// <summary>Resolved by the content reader, or else on the first call.</summary>
    internal MethodInfo? Resolved;

    /// <summary>The method name that sets a scene object's active flag.</summary>
    public const string SetActive = "SetActive";

    internal void Invoke(object? value)
    {
        if (EngineObject.IsMissing(Target)) return;
        var argument = Argument switch { EventArgument.Fixed => Fixed, EventArgument.Value => value, _ => null };
        if (Target is SceneObject sceneObject)
        {
            sceneObject.SetActive(argument is true);
            return;
        }

        Resolved ??= Resolve(Target.GetType(), Method, Argument == EventArgument.None ? null : argument?.GetType() ?? typeof(object));
        if (Resolved is null)
        {
            EngineLog.Error($"{Target.GetType().Name} has no public method {Method} that matches its authored call.", Target);
            return;
        }

        Resolved.Invoke(Target, BindingFlags.DoNotWrapExceptions, null, Argument == EventArgument.None ? null : [argument], null);
    }

    /// <summary>Finds the public method with one parameter of the given type, or with no parameters if the type is null.</summary>
    public static MethodInfo? Resolve(Type owner, string method, Type? argument)
    {
        foreach (var candidate in owner.GetMethods(BindingFlags.Instance | BindingFlags.Public))
        {
            if (candidate.Name != method || candidate.IsGenericMethodDefinition) continue;
            var parameters = candidate.GetParameters();
            if (argument is null ? parameters.Length == 0 : parameters.Length == 1 && parameters[0].ParameterType.IsAssignableFrom(argument))
                return candidate;
        }

        return null;
    }
}
