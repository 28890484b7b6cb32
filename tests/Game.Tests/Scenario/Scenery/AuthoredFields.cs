/*
 * Sets fields by their authored names on a test object and returns that object, so that calls can
 * be nested.
 */
using Korvex.Engine;

namespace Korvex.Vantor.Tests.Scenario.Scenery;

internal static class AuthoredFields
{
    /// <summary>Sets authored fields, as content would.</summary>
    public static T With<T>(this T owner, params (string Name, object? Value)[] fields)
        where T : class
    {
        // Searches the runtime type, and an unknown name fails at once.
        foreach (var (name, value) in fields) AuthoredType.Of(owner.GetType()).Find(name)!.Set(owner, value);
        return owner;
    }
}
