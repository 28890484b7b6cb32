/*
 * Searches breadth-first from the static fields of the game's types, through instance fields and
 * array items, until it meets the target. Visit queues each new object and notes which owner and
 * field led to it; Describe follows these notes back from the target to the static field.
 */
using System.Reflection;

namespace Korvex.Vantor.EndToEnd.WholeGame;

/// <summary>Explains a leak: finds the fields that lead from a static field of the game to an object. Takes seconds.</summary>
internal static class ReferencePath
{
    private const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>The shortest path. A routine, a request under way or a library may also hold an object, which is not found here.</summary>
    public static string To(object target)
    {
        // Compares by reference, since two objects that are equal by Equals are still separate
        // holders.
        var origins = new Dictionary<object, (object? Owner, string Field)>(ReferenceEqualityComparer.Instance);
        var open = new Queue<object>();
        foreach (var type in GameTypes())
            foreach (var field in type.GetFields(Declared | BindingFlags.Static))
                if (!field.IsLiteral) Visit(null, $"{type.Name}.{field.Name}", field.GetValue(null));

        while (open.TryDequeue(out var owner))
        {
            if (ReferenceEquals(owner, target)) return Describe(owner);
            if (owner is Array items)
            {
                foreach (var item in items) Visit(owner, "[]", item);
                continue;
            }

            // Reflection does not return a base class's private fields for the derived type, so
            // each level is asked for its own.
            for (var type = owner.GetType(); type is not null; type = type.BaseType)
                foreach (var field in type.GetFields(Declared | BindingFlags.Instance))
                    if (!field.FieldType.IsPrimitive && !field.FieldType.IsPointer) Visit(owner, field.Name, field.GetValue(owner));
        }

        return "no static field";

        void Visit(object? owner, string field, object? value)
        {
            if (value is null or string or MemberInfo or Assembly or Module || value.GetType() is { IsArray: true } array && array.GetElementType()!.IsPrimitive) return;
            // Only the first way to an object is kept, which makes the path the shortest and ends
            // cycles.
            if (origins.TryAdd(value, (owner, field))) open.Enqueue(value);
        }

        string Describe(object found)
        {
            var path = new Stack<string>();
            for (var at = found; at is not null; at = origins[at].Owner) path.Push($"{origins[at].Field} ({at.GetType().Name})");
            return string.Join(" > ", path);
        }
    }

    /// <summary>
    /// Static fields of open generic types have no value to read, so those types are left out.
    /// </summary>
    private static IEnumerable<Type> GameTypes() => AppDomain.CurrentDomain.GetAssemblies()
        .Where(static assembly => assembly.GetName().Name!.StartsWith("Korvex", StringComparison.Ordinal))
        .SelectMany(static assembly => assembly.GetTypes()).Where(static type => !type.ContainsGenericParameters);
}
