namespace Korvex.Engine;

/// <summary>
/// Marks a field of a component or data asset that content files fill by name. Content written under an older name
/// still loads. In plain records every field is authored and needs no mark.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute(params string[] olderNames) : Attribute
{
    public IReadOnlyList<string> OlderNames => olderNames;
}
