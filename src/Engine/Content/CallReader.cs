/*
 * Turns one authored call node into an EventCall, or returns null if nothing fits. Read finds the
 * target object, splits the method path and asks the target's components in turn for a suitable
 * public method. SetActive without an owner takes its own path through ReadSetActive, because its
 * target is the object and not a component. In both cases the argument is either fixed by 'with'
 * or supplied by the event when it fires.
 */
using System.Reflection;

namespace Korvex.Engine.Content;

/// <summary>Reads an authored call: `{ at: path, call: Component.Method, with: value }`.</summary>
internal sealed class CallReader(ValueReader values, ObjectPaths paths)
{
    /// <param name="node">The call as written.</param>
    /// <param name="eventValue">The type of the event's argument; null if it has none.</param>
    /// <param name="from">The object that relative paths start from.</param>
    public EventCall? Read(ContentNode node, Type? eventValue, SceneObject from)
    {
        foreach (var (key, _) in node.Entries)
            if (key.Text is not ("at" or "call" or "with")) values.Report(key, $"a call has no '{key.Text}'");
        if (node["call"] is not { } call)
        {
            values.Report(node, "a call needs a method: { at: path, call: Component.Method }");
            return null;
        }

        var target = node["at"] is { } path ? paths.Find(path, from) : from;
        if (target is null) return null;
        // The last dot separates the two, so the owner may be a full type name: 'A.B.Run' gives
        // 'A.B' and 'Run'. A bare 'Run' gives an empty owner, which lets every component of the
        // target compete.
        var dot = call.Text.LastIndexOf('.');
        var (owner, method) = dot < 0 ? ("", call.Text) : (call.Text[..dot], call.Text[(dot + 1)..]);
        if (owner == "" && method == EventCall.SetActive) return ReadSetActive(node["with"], call, target, eventValue);

        // Tells the two errors below apart: no component has that name, or one has it but lacks a
        // fitting method.
        var isNamed = false;
        foreach (var component in target.Components)
        {
            if (owner != "" && !IsNamed(component.GetType(), owner)) continue;
            isNamed = true;
            // The first component with a fitting method wins; one that is named but does not fit
            // is passed over for the next.
            if (Find(component, method, node["with"], eventValue, from) is { } found) return found;
        }

        values.Report(call, owner != "" && !isNamed
            ? $"{target.Name} has no {owner}"
            : $"{(owner == "" ? target.Name : owner)} has no public method '{method}' that takes {Describe(node["with"], eventValue)}");
        return null;
    }

    private EventCall? ReadSetActive(ContentNode? with, ContentNode call, SceneObject target, Type? eventValue)
    {
        if (with is null)
        {
            // An event that carries a bool can drive the switch itself, so only here may 'with' be
            // left out.
            if (eventValue == typeof(bool)) return new EventCall { Target = target, Method = EventCall.SetActive, Argument = EventArgument.Value };
            values.Report(call, "SetActive needs 'with: true' or 'with: false'");
            return null;
        }

        return values.TryRead(typeof(bool), with, null, null, out var flag)
            ? new EventCall { Target = target, Method = EventCall.SetActive, Argument = EventArgument.Fixed, Fixed = flag }
            : null;
    }

    private EventCall? Find(Component component, string method, ContentNode? with, Type? eventValue, SceneObject from)
    {
        if (with is not null)
        {
            // The written value selects the overload: the first one-parameter method whose type
            // can read it is taken, and the value is converted once, here.
            foreach (var candidate in component.GetType().GetMethods(BindingFlags.Instance | BindingFlags.Public))
                if (candidate.Name == method && candidate.GetParameters() is [var only] &&
                    values.TryRead(only.ParameterType, with, null, from, out var value))
                    return new EventCall { Target = component, Method = method, Argument = EventArgument.Fixed, Fixed = value, Resolved = candidate };
            return null;
        }

        // A method that takes the event's value is preferred over one that takes nothing.
        if (eventValue is not null && EventCall.Resolve(component.GetType(), method, eventValue) is { } taking)
            return new EventCall { Target = component, Method = method, Argument = EventArgument.Value, Resolved = taking };
        return EventCall.Resolve(component.GetType(), method, null) is { } plain
            ? new EventCall { Target = component, Method = method, Resolved = plain }
            : null;
    }

    private static bool IsNamed(Type type, string name)
    {
        // Base types count too, so content may name a class that the component derives from.
        for (var at = type; at is not null; at = at.BaseType)
            if (at.Name == name || at.FullName == name) return true;
        return false;
    }

    private static string Describe(ContentNode? with, Type? eventValue) =>
        with is not null ? $"'{with.Text}'" : eventValue is null ? "nothing" : $"a {eventValue.Name} or nothing";
}
