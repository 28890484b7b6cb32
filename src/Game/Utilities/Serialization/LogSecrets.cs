using Newtonsoft.Json.Linq;

namespace Korvex.Vantor.Utilities.Serialization;

/// <summary>Takes out of a text for the log what would let its reader act as the player.</summary>
internal static class LogSecrets
{
    private static readonly string[] _names = ["token", "secret", "password", "validation"];

    public static void Remove(JToken token)
    {
        foreach (var child in token.Children().ToArray())
        {
            if (child is JProperty property && IsSecret(property.Name)) property.Remove();
            else Remove(child);
        }
    }

    private static bool IsSecret(string name) => _names.Any(part => name.Contains(part, StringComparison.OrdinalIgnoreCase));
}
