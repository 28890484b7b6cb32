using System.Text.RegularExpressions;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>Holds the implementations of the two storage services, and the rules that they share.</summary>
    public sealed partial class InternalDataStorage : InternalService
    {
        public InternalDataStorage(InternalContext context) : base("DataStorage", context) => context.InternalDataStorage = this;

        public InternalKeyValueService InternalKeyValue { get; private set; } = null!;
        public InternalCloudSaveService InternalCloudSave { get; private set; } = null!;

        /// <summary>
        /// Keys and remote paths are appended to a URL as they are. A query, a fragment, a dot segment or bare slashes would address
        /// another resource, such as the whole store.
        /// </summary>
        private static bool IsValidPath(string? path) =>
            !string.IsNullOrWhiteSpace(path)
            && RelativePathPattern().IsMatch(path)
            && Uri.UnescapeDataString(path).Split(['/', '\\'], StringSplitOptions.RemoveEmptyEntries) is { Length: > 0 } segments
            && !segments.Any(segment => segment is "." or "..");

        /// <summary>The path of a relative reference in RFC 3987: no scheme, no authority, no bidirectional formatting characters.</summary>
        [GeneratedRegex("""
            \A (?! [^/]*: | // )
            (?: [A-Za-z0-9\-._~!$&'()*+,;=:@/] | %[0-9A-Fa-f]{2}
              | [\u00A0-\uD7FF\uF900-\uFDCF\uFDF0-\uFFEF-[\u200E\u200F\u202A-\u202E]] | [\uD800-\uDBFF][\uDC00-\uDFFF] )+ \z
            """, RegexOptions.IgnorePatternWhitespace)]
        private static partial Regex RelativePathPattern();

        private static T InvalidPath<T>(string parameter, string? path) where T : Result, new() => new()
        {
            Error = new Error(
                Error.InvalidInput.InvalidFormat,
                $"Parameter '{parameter}' is invalid format and should be in accordance with RFC 3986 and RFC 3987: \"{path}\"", ""),
        };

        /// <summary>Starts all operations, waits for them, and returns the first failure in their order.</summary>
        private static async Task<Result> Combine(IEnumerable<Task<Result>> operations) =>
            Array.Find(await Task.WhenAll(operations), result => !result.Success) ?? new Result { Success = true };
    }
}
