/*
 * Turns JSON text into objects with Newtonsoft.Json, and writes objects as JSON with a writer of
 * its own. Write passes one StringBuilder to WriteValue, which picks a form by the runtime type of
 * the value and is called again, through WriteArray, WriteObject and WritePair, for whatever the
 * value contains. An object with no special form is taken apart by reflection, and its member list
 * is kept per type in a cache shared by all calls. Text and numbers are formatted with the
 * invariant culture, so the output does not depend on the machine's settings.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Text;
using Newtonsoft.Json;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>Reads and writes the JSON of requests, responses and cache files.</summary>
    public static class Json
    {
        /// <summary>
        /// Spares later objects of a type the reflection. Two threads that meet a new type together
        /// may both run FindMembers, which does no harm: both find the same members and one array
        /// is kept.
        /// </summary>
        private static readonly ConcurrentDictionary<Type, MemberInfo[]> _membersByType = new();

        // Strings that look like dates must stay as they are, and "$type" or "$ref" in a response must have no effect.
        private static readonly JsonSerializer _reader = new()
        {
            DateParseHandling = DateParseHandling.None,
            MetadataPropertyHandling = MetadataPropertyHandling.Ignore,
            NullValueHandling = NullValueHandling.Ignore,
            CheckAdditionalContent = true,
        };

        /// <summary>Matches member names ignoring case and skips unknown members. Throws on invalid JSON.</summary>
        public static T? Read<T>(string text)
        {
            // Empty text yields null for a reference type, while a second value after the first
            // throws because of CheckAdditionalContent.
            using var reader = new JsonTextReader(new StringReader(text));
            return _reader.Deserialize<T>(reader);
        }

        /// <summary>Writes compact JSON: public fields, then public properties, in declaration order and without null members.</summary>
        public static string Write(object? value)
        {
            var json = new StringBuilder();
            WriteValue(json, value);
            return json.ToString();
        }

        private static void WriteValue(StringBuilder json, object? value)
        {
            // The order of the cases matters. Strings, enums, booleans and dates are also
            // IConvertible and would otherwise be written bare, such as True, and a map is also
            // IEnumerable and would become an array. NaN and the infinities have no JSON form, so
            // they become null.
            switch (value)
            {
                case null: json.Append("null"); break;
                case bool flag: json.Append(flag ? "true" : "false"); break;
                case string or char or Enum or Guid: WriteString(json, ToInvariant(value)); break;
                case DateTime time: WriteString(json, time.ToString("O", CultureInfo.InvariantCulture)); break;
                case float number when !float.IsFinite(number): json.Append("null"); break;
                case double number when !double.IsFinite(number): json.Append("null"); break;
                case IConvertible number: json.Append(ToInvariant(number)); break;
                case KeyValuePair<string, string?> pair: WritePair(json, pair); break;
                case IDictionary map: WriteObject(json, map.Keys.Cast<object>().Select(key => (ToInvariant(key), map[key]))); break;
                case IEnumerable items: WriteArray(json, items); break;
                default: WriteObject(json, GetMembers(value)); break;
            }
        }

        // Unlike a member of an object, a pair keeps a null value.
        private static void WritePair(StringBuilder json, KeyValuePair<string, string?> pair)
        {
            WriteString(json.Append('{'), pair.Key);
            WriteValue(json.Append(':'), pair.Value);
            json.Append('}');
        }

        private static void WriteArray(StringBuilder json, IEnumerable items)
        {
            json.Append('[');
            var separator = "";
            foreach (var item in items)
            {
                WriteValue(json.Append(separator), item);
                separator = ",";
            }
            json.Append(']');
        }

        private static void WriteObject(StringBuilder json, IEnumerable<(string Name, object? Value)> members)
        {
            json.Append('{');
            var separator = "";
            foreach (var (name, value) in members)
            {
                // The separator changes only after a member has been written, so skipped nulls
                // leave no stray comma: a = null and b = 1 give {"b":1}.
                if (value is null) continue;
                WriteString(json.Append(separator), name);
                WriteValue(json.Append(':'), value);
                separator = ",";
            }
            json.Append('}');
        }

        private static void WriteString(StringBuilder json, string text)
        {
            json.Append('"');
            foreach (var character in text)
            {
                var shortEscape = "\"\\\n\r\t\b\f".IndexOf(character);
                if (shortEscape >= 0) json.Append('\\').Append("\"\\nrtbf"[shortEscape]);
                else if (character < ' ') json.Append(CultureInfo.InvariantCulture, $"\\u{(int)character:X4}");
                else json.Append(character);
            }
            json.Append('"');
        }

        private static IEnumerable<(string, object?)> GetMembers(object owner) =>
            _membersByType.GetOrAdd(owner.GetType(), FindMembers).Select(member =>
                (member.Name, member is FieldInfo field ? field.GetValue(owner) : ((PropertyInfo)member).GetValue(owner)));

        private static MemberInfo[] FindMembers(Type type)
        {
            // GetFields and GetProperties promise no order, hence the sort by metadata token.
            // Indexers are left out because GetMembers calls GetValue without index arguments.
            const BindingFlags publicInstance = BindingFlags.Public | BindingFlags.Instance;
            var properties = type.GetProperties(publicInstance).Where(property => property.CanRead && property.GetIndexParameters().Length == 0);
            return [.. type.GetFields(publicInstance).OrderBy(field => field.MetadataToken), .. properties.OrderBy(property => property.MetadataToken)];
        }

        private static string ToInvariant(object value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";
    }
}
