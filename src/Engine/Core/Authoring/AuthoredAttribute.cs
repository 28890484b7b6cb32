namespace Korvex.Engine;

/// <summary>
/// Marks a field of a component or data asset as settable from content files. Content that uses an older name still loads. Fields
/// of plain records are always authored and need no attribute.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute(params string[] olderNames) : Attribute
{
    public IReadOnlyList<string> OlderNames => olderNames;
}
