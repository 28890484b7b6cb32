using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>Checks the strings that become folder and file names of mods. Many of them are chosen by other players.</summary>
    internal static partial class ModNames
    {
        public const string MetadataFile = "mod.json";

        // Leaves room for a number and the suffix of a temporary file within the usual limit of 255.
        private const int MaxFileNameBytes = 200;

        public static bool IsVersion([NotNullWhen(true)] string? text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out _) && text.All(char.IsAsciiDigit);

        /// <summary>Accepts only the spelling that registration returns, so that one mod has one key and one folder.</summary>
        public static bool IsGuid([NotNullWhen(true)] string? text) => Guid.TryParse(text, out var guid) && guid.ToString() == text;

        /// <summary>True for a single path segment that names an ordinary file on every operating system.</summary>
        public static bool IsFileName([NotNullWhen(true)] string? text) =>
            !string.IsNullOrEmpty(text)
            && Encoding.UTF8.GetByteCount(text) <= MaxFileNameBytes
            && !UnsafeFileName().IsMatch(text)
            && !text.EndsWith(AtomicFileStream.TemporarySuffix, StringComparison.OrdinalIgnoreCase);

        /// <summary>Returns a set of the names that are taken in a mod's folder. It ignores case, as some file systems do.</summary>
        public static HashSet<string> Reserve(string? contentFilename = null) =>
            new([MetadataFile, contentFilename ?? MetadataFile], StringComparer.OrdinalIgnoreCase);

        /// <summary>Adds the name to the set and returns it, numbered as in "a-2.png" if it was taken.</summary>
        public static string TakeUnique(string name, HashSet<string> taken)
        {
            var unique = name;
            for (var number = 2; !taken.Add(unique); number++) unique = $"{Path.GetFileNameWithoutExtension(name)}-{number}{Path.GetExtension(name)}";
            return unique;
        }

        /// <summary>Returns the last segment of an image's URL, or a neutral name if that is not a safe one.</summary>
        public static string FromUrl(string url)
        {
            var name = Uri.UnescapeDataString(url.Split('?', '#')[0].Split('/')[^1]);
            return IsFileName(name) ? name : "image";
        }

        // Separators, reserved characters, a trailing dot or space (which covers "." and ".."), and Windows device names.
        [GeneratedRegex("""[\x00-\x1F/\\:*?"<>|]|[. ]\z|^(CON|PRN|AUX|NUL|COM[0-9]|LPT[0-9]) *(\.|\z)""", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
        private static partial Regex UnsafeFileName();
    }
}
