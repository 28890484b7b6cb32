/*
 * Wraps a JSON token so that route code can read a request without checking types itself. Parse or
 * TryParse creates the root, the indexer, Optional and Items step down to members and elements,
 * and the As methods convert a value. A failed check throws a PublisherException, mostly with the
 * path of the token in its message; only TryParse reports bad input as null.
 */
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Korvex.LocalServices.Publisher;

/// <summary>Untrusted JSON from a request. A missing member, or one of the wrong type or length, rejects the request.</summary>
internal readonly struct JsonInput(JToken token)
{
    /// <summary>
    /// Counted in UTF-16 code units, as string.Length does, not in bytes.
    /// </summary>
    public const int DefaultMaxLength = 256;

    /// <summary>
    /// The default decoder would replace invalid bytes with a substitute character; this one
    /// throws, and TryParse catches that as an ArgumentException.
    /// </summary>
    private static readonly UTF8Encoding _strictUtf8 = new(false, throwOnInvalidBytes: true);

    /// <summary>The member names of an object.</summary>
    public IEnumerable<string> Names => AsObject().Properties().Select(static member => member.Name);

    /// <summary>The elements of an array.</summary>
    public IEnumerable<JsonInput> Items => (token as JArray ?? throw WrongType(token, "an array")).Select(static item => new JsonInput(item));

    /// <summary>
    /// Treats an explicit null like an absent member, because Optional returns null for both.
    /// </summary>
    public JsonInput this[string name] => Optional(name) ?? throw Missing(name);

    public static JsonInput Parse(byte[] utf8) =>
        TryParse(utf8) ?? throw PublisherException.InvalidInput("invalid-format", "The body is not valid JSON");

    public static JsonInput? TryParse(byte[] utf8)
    {
        try
        {
            // JsonTextReader alone would also accept comments, single quotes, NaN and constructors.
            System.Text.Json.JsonDocument.Parse(utf8).Dispose();
            // Without DateParseHandling.None, a string that looks like a timestamp would become a
            // date token, and AsText would reject it as not being a string.
            using var reader = new JsonTextReader(new StringReader(_strictUtf8.GetString(utf8))) { DateParseHandling = DateParseHandling.None };
            return new JsonInput(JToken.ReadFrom(reader));
        }
        catch (Exception e) when (e is JsonException or System.Text.Json.JsonException or ArgumentException)
        {
            return null;
        }
    }

    /// <summary>Returns null when the member is absent or null.</summary>
    public JsonInput? Optional(string name) => AsObject()[name] is { Type: not JTokenType.Null } member ? new JsonInput(member) : null;

    /// <summary>Returns a string member that must not be empty.</summary>
    public string Text(string name, int maxLength = DefaultMaxLength) => OptionalText(name, maxLength) is { Length: > 0 } text ? text : throw Missing(name);

    /// <summary>
    /// Null means absent, but an empty string is returned as it is, and a member of another type
    /// still throws.
    /// </summary>
    public string? OptionalText(string name, int maxLength = DefaultMaxLength) => Optional(name)?.AsText(maxLength);

    public string AsText(int maxLength = DefaultMaxLength) => token is JValue { Type: JTokenType.String, Value: string text }
        ? text.Length <= maxLength ? text : throw PublisherException.InvalidInput("invalid-length", $"'{token.Path}' is longer than {maxLength} characters")
        : throw WrongType(token, "a string");

    /// <summary>
    /// Only the JSON literals count; the string "true" and the number 1 are rejected.
    /// </summary>
    public bool AsBool() => token is JValue { Value: bool flag } ? flag : throw WrongType(token, "true or false");

    /// <summary>
    /// Json.NET holds an integer as a long, so 3000000000 matches the type but fails the range, and
    /// 5.0 is a double and fails the type. The cast therefore cannot overflow.
    /// </summary>
    public int AsInt() => token is JValue { Value: long number and >= int.MinValue and <= int.MaxValue } ? (int)number : throw WrongType(token, "a 32-bit integer");

    /// <summary>
    /// Both limits are inclusive. A value outside them is rejected, not clamped.
    /// </summary>
    public int AsInt(int min, int max) => AsInt() is var number && number >= min && number <= max
        ? number
        : throw PublisherException.InvalidInput("invalid-format", $"'{token.Path}' must be from {min} to {max}");

    public override string ToString() => token.ToString(Formatting.None);

    private static PublisherException Missing(string name) => PublisherException.InvalidInput("missing-parameter", $"'{name}' is missing");

    private static PublisherException WrongType(JToken token, string expected) =>
        PublisherException.InvalidInput("invalid-type", $"'{token.Path}' must be {expected}");

    /// <summary>
    /// An array or a plain value throws here, so looking up a member by name also checks that the
    /// token is an object.
    /// </summary>
    private JObject AsObject() => token as JObject ?? throw WrongType(token, "an object");
}
