using System.Reflection;

namespace Korvex.Engine;

/// <summary>A field that content files can set, that is copied on instantiation, and that animators can drive.</summary>
public sealed class AuthoredField
{
    private readonly FieldInfo _field;

    internal AuthoredField(FieldInfo field)
    {
        _field = field;
        // The backing field of an auto-property uses the property's name.
        Name = field.Name.StartsWith('<') ? field.Name[1..field.Name.IndexOf('>')] : field.Name;
        OlderNames = field.GetCustomAttribute<AuthoredAttribute>()?.OlderNames ?? [];
    }

    public string Name { get; }

    public IReadOnlyList<string> OlderNames { get; }

    public Type Type => _field.FieldType;

    public FieldInfo Info => _field;

    public object? Get(object owner) => _field.GetValue(owner);

    public void Set(object owner, object? value) => _field.SetValue(owner, value);
}
