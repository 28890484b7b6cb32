using System.Reflection;
using Korvex.Quendel.EditorExtensions.Attributes;

namespace Korvex.Quendel.EditorExtensions;

/// <summary>Reads a type's <see cref="CustomDisplayNameAttribute"/>. Not used by the game.</summary>
public static class TypeExtension
{
    public static string GetCustomOrDefaultName(this Type type) =>
        type.GetCustomAttribute<CustomDisplayNameAttribute>()?.Name ?? type.Name;

    public static int GetPriority(this Type type) => type.GetCustomAttribute<CustomDisplayNameAttribute>()?.Priority ?? 0;
}
