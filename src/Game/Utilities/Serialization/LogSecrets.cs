/*
 * Walks a JSON tree in place and drops whole properties by name, so callers that still need the
 * values must pass a copy.
 */
using Newtonsoft.Json.Linq;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>Removes credentials from JSON before it is logged.</summary>
internal static class LogSecrets
{
    private static readonly string[] _names = ["token", "secret", "password", "validation"];

    public static void Remove(JToken token)
    {
        // Copied first because removing a property changes the collection being enumerated.
        foreach (var child in token.Children().ToArray())
        {
            if (child is JProperty property && IsSecret(property.Name)) property.Remove();
            else Remove(child);
        }
    }

    /// <summary>
    /// Matches parts of names, so "accessToken" is caught by "token".
    /// </summary>
    private static bool IsSecret(string name) => _names.Any(part => name.Contains(part, StringComparison.OrdinalIgnoreCase));
}
