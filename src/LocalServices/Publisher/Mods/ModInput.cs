using System.Globalization;

namespace Korvex.LocalServices.Publisher.Mods;

/// <summary>Reads the numbers and lists that several mod routes take, and rejects invalid ones.</summary>
internal static class ModInput
{
    public const int MaxListLength = 1000;

    /// <summary>Parses a non-negative number in its only spelling, because the SDK compares versions as strings.</summary>
    public static int Number(string text, string name) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) && Mod.Text(number) == text
            ? number
            : throw PublisherException.InvalidInput("invalid-format", $"'{name}' must be a whole number");

    public static int ModId(PublisherCall call) => Number(call.RequiredQuery("modId"), "modId");

    public static int ModId(JsonInput body) => Number(body.Text("modId"), "modId");

    public static int? Loadout(PublisherCall call) => call.Query("activationSetId") is { } text ? Number(text, "activationSetId") : null;

    /// <summary>Returns the elements of an array, or none if it is absent.</summary>
    public static List<JsonInput> Items(JsonInput? array, int maxLength = MaxListLength) => (array?.Items.ToList() ?? []) is var items && items.Count <= maxLength
        ? items
        : throw PublisherException.InvalidInput("invalid-length", $"A list has more than {maxLength} entries");

    public static List<string> Texts(JsonInput? array, int maxLength = MaxListLength) => Items(array, maxLength).ConvertAll(static item => item.AsText());

    /// <summary>Reads a body that is an array of mod ids.</summary>
    public static List<Mod> Mods(PublisherCall call) => Items(call.Body()).ConvertAll(item => Mod.Require(call, item.AsInt(0, int.MaxValue)));
}
