namespace Korvex.Vantor.System.Metrics;

/// <summary>Cleans texts from outside the program before they are used as tag values.</summary>
public static class InfluxDBUtils
{
    public static string RemoveInvalidCharacters(string text) => text.Replace(".", "").Replace(",", "").Replace(" ", "");
}
