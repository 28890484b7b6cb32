using System.Reflection;

namespace Korvex.Engine;

/// <summary>One field that content can fill, copies carry along and animators may move.</summary>
public sealed class AuthoredField
{
    private readonly FieldInfo _field;

    internal AuthoredField(FieldInfo field)
    {
        _field = field;
        // The field behind an automatic property is known by the property's name.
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
