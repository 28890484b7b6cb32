using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Runtime.CompilerServices;
using Korvex.Engine.Assets;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Content;

/// <summary>Deserializes YAML nodes into field values. Errors are reported and leave the field unchanged.</summary>
internal sealed class ValueReader(AssetStore store)
{
    private static readonly CultureInfo _culture = CultureInfo.InvariantCulture;

    /// <summary>Resolves object paths; null for files without scene objects.</summary>
    public ObjectPaths? Paths { get; init; }

    public void Fill(object target, ContentNode map, ReadOnlySpan<string> except = default, SceneObject? from = null)
    {
        if (map.IsEmpty) return;
        if (map.Kind != ContentNodeKind.Map)
        {
            Report(map, $"fields of {target.GetType().Name} are expected");
            return;
        }

        foreach (var (key, value) in map.Entries)
            if (!except.Contains(key.Text)) Set(target, key, key.Text, value, from);
    }

    public void Set(object target, ContentNode at, string name, ContentNode value, SceneObject? from)
    {
        if (AuthoredType.Of(target.GetType()).Find(name) is not { } field)
        {
            if (name == "style")
            {
                ApplyStyle(target, value, from);
                return;
            }

            Report(at, $"{target.GetType().Name} has no field '{name}'");
            return;
        }

        if (TryRead(field.Type, value, field.Get(target), from, out var result)) field.Set(target, result);
    }

    /// <param name="type">The target type.</param>
    /// <param name="node">The node to read.</param>
    /// <param name="existing">The current value; records keep the fields that the node omits.</param>
    /// <param name="from">The object that relative paths start from.</param>
    /// <param name="value">The result.</param>
    public bool TryRead(Type type, ContentNode node, object? existing, SceneObject? from, out object? value)
    {
        value = null;
        if (Nullable.GetUnderlyingType(type) is { } inner) return node.IsEmpty || TryRead(inner, node, existing, from, out value);
        if (typeof(AuthoredEventBase).IsAssignableFrom(type)) return ReadEvent(type, node, existing, from, out value);
        if (type == typeof(AssetReference)) return ReadAssetReference(node, out value);
        if (typeof(EngineObject).IsAssignableFrom(type) || (type.IsInterface && !typeof(IEnumerable).IsAssignableFrom(type)))
            return ReadReference(type, node, from, out value);
        if (type == typeof(Curve)) return ReadCurve(node, out value);
        if (node.Kind == ContentNodeKind.Text) return ReadText(type, node, out value);
        if (node.Kind == ContentNodeKind.List && ReadVector(type, node, out value)) return value is not null;
        if (node.Kind == ContentNodeKind.List) return ReadList(type, node, from, out value);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Dictionary<,>)) return ReadDictionary(type, node, from, out value);
        return ReadRecord(type, node, existing, from, out value);
    }

    /// <summary>Sets the fields of a style from `project.yaml`.</summary>
    private void ApplyStyle(object target, ContentNode name, SceneObject? from)
    {
        if (store.Catalogue.Project.Styles.TryGetValue(name.Text, out var style)) Fill(target, style, from: from);
        else Report(name, $"the project has no style '{name.Text}'");
    }

    private bool ReadText(Type type, ContentNode node, out object? value)
    {
        var text = node.Text;
        value = null;
        if (type == typeof(string) || type == typeof(object))
        {
            value = text is "~" or "null" && !node.IsQuoted ? null : text;
            return true;
        }

        if (node.IsEmpty && !type.IsValueType) return true;
        try
        {
            value = type switch
            {
                _ when type.IsEnum => ReadEnum(type, text),
                _ when type == typeof(bool) => text switch { "true" => true, "false" => false, _ => null },
                _ when type == typeof(Color) => store.Colors.TryRead(text, out var color) ? color : null,
                _ when type == typeof(char) => text.Length == 1 ? text[0] : null,
                _ when type == typeof(Guid) => Guid.Parse(text),
                _ when type == typeof(TimeSpan) => TimeSpan.Parse(text, _culture),
                _ when type == typeof(DateTime) => DateTime.Parse(text, _culture, DateTimeStyles.AdjustToUniversal | DateTimeStyles.AssumeUniversal),
                _ when type.IsPrimitive || type == typeof(decimal) => Convert.ChangeType(text, type, _culture),
                _ => null,
            };
        }
        catch (Exception exception) when (exception is FormatException or OverflowException or ArgumentException)
        {
            value = null;
        }

        return value is not null || ReportInvalid(type, node);
    }

    /// <summary>Accepts a name, comma-separated names, or a number. Undefined numbers are preserved.</summary>
    private static object? ReadEnum(Type type, string text) =>
        long.TryParse(text, NumberStyles.Integer, _culture, out var number) ? Enum.ToObject(type, number) :
        Enum.TryParse(type, text, false, out var named) ? named : null;

    /// <summary>Returns true if the type is written as a list of numbers; the value is null if the list is invalid.</summary>
    private bool ReadVector(Type type, ContentNode node, out object? value)
    {
        value = null;
        var (min, max) = type switch
        {
            _ when type == typeof(Vector2) => (2, 2),
            _ when type == typeof(Vector3) || type == typeof(Quaternion) => (3, 3),
            _ when type == typeof(Vector4) || type == typeof(Rect) => (4, 4),
            _ when type == typeof(Color) => (3, 4),
            _ => (0, 0),
        };
        if (max == 0) return false;
        Span<float> n = stackalloc float[4];
        n[3] = 1;
        var isValid = node.Items.Count >= min && node.Items.Count <= max;
        for (var i = 0; isValid && i < node.Items.Count; i++) isValid = TryNumber(node.Items[i], out n[i]);
        if (!isValid)
        {
            ReportInvalid(type, node);
            return true;
        }

        value = type switch
        {
            _ when type == typeof(Vector2) => new Vector2(n[0], n[1]),
            _ when type == typeof(Vector3) => new Vector3(n[0], n[1], n[2]),
            _ when type == typeof(Quaternion) => Rotations.Euler(new Vector3(n[0], n[1], n[2])),
            _ when type == typeof(Vector4) => new Vector4(n[0], n[1], n[2], n[3]),
            _ when type == typeof(Rect) => new Rect(n[0], n[1], n[2], n[3]),
            _ => new Color(n[0], n[1], n[2], n[3]),
        };
        return true;
    }

    private bool ReadList(Type type, ContentNode node, SceneObject? from, out object? value)
    {
        value = null;
        if (type == typeof(int)) return ReadLayerMask(node, out value);
        var element = type.IsArray ? type.GetElementType()
            : type.IsGenericType && type.GetGenericArguments() is [var only] ? only : null;
        if (element is null || !type.IsAssignableFrom(type.IsArray ? type : typeof(List<>).MakeGenericType(element)) &&
            type.GetGenericTypeDefinition() != typeof(HashSet<>)) return ReportInvalid(type, node);
        var items = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(element))!;
        foreach (var item in node.Items)
            if (TryRead(element, item, null, from, out var read)) items.Add(read);
        if (type.IsArray)
        {
            var array = Array.CreateInstance(element, items.Count);
            items.CopyTo(array, 0);
            value = array;
        }
        else value = type.IsInstanceOfType(items) ? items : Activator.CreateInstance(type, items);

        return true;
    }

    /// <summary>Reads a list of layer names as an integer layer mask.</summary>
    private bool ReadLayerMask(ContentNode node, out object? value)
    {
        var mask = 0;
        foreach (var name in node.Items)
        {
            var layer = store.Catalogue.Project.Layer(name.Text);
            if (layer < 0) Report(name, $"the project has no layer '{name.Text}'");
            else mask |= 1 << layer;
        }

        value = mask;
        return true;
    }

    private bool ReadDictionary(Type type, ContentNode node, SceneObject? from, out object? value)
    {
        var kinds = type.GetGenericArguments();
        var map = (IDictionary)Activator.CreateInstance(type)!;
        foreach (var (key, entry) in node.Entries)
            if (TryRead(kinds[0], key, null, from, out var name) && TryRead(kinds[1], entry, null, from, out var read))
                map[name!] = read;
        value = map;
        return true;
    }

    private bool ReadRecord(Type type, ContentNode node, object? existing, SceneObject? from, out object? value)
    {
        value = null;
        if (type.IsPrimitive || type.IsEnum || type == typeof(string) || type == typeof(object)) return ReportInvalid(type, node);
        var kind = node["type"];
        if (kind is not null && AuthoredType.Of(type).Find("type") is null)
        {
            if (FindType(kind, kind.Text, type) is not { } named) return false;
            if (existing?.GetType() != named) existing = null;
            type = named;
        }
        else if (type.IsAbstract)
        {
            Report(node, $"'type' must name a subclass of {type.Name}");
            return false;
        }
        else kind = null;

        value = existing ?? (type.IsValueType || type.GetConstructor(Type.EmptyTypes) is not null
            ? Activator.CreateInstance(type)!
            : RuntimeHelpers.GetUninitializedObject(type));
        Fill(value, node, kind is null ? [] : ["type"], from);
        return true;
    }

    /// <summary>Keys as [time, value] or [time, value, slope in, slope out].</summary>
    private bool ReadCurve(ContentNode node, out object? value)
    {
        value = null;
        switch (node)
        {
            case { IsEmpty: true }: return true;
            case { Kind: ContentNodeKind.Text, Text: "rise" }: value = Curve.Rise(); return true;
            case { Kind: ContentNodeKind.Text, Text: "fall" }: value = Curve.Fall(); return true;
            case { Kind: ContentNodeKind.Text, Text: "ease" }: value = Curve.EaseInOut(); return true;
            case { Kind: ContentNodeKind.Text, Text: "hump" }: value = Curve.Hump(); return true;
        }

        var keys = new List<CurveKey>();
        foreach (var key in node.Items)
            if (!CurveReader.TryAdd(keys, key)) return ReportInvalid(typeof(Curve), key);
        var curve = new Curve([.. keys]);
        if (curve.Count != keys.Count) return ReportInvalid(typeof(Curve), node);
        value = curve;
        return node.Kind == ContentNodeKind.List || ReportInvalid(typeof(Curve), node);
    }

    private bool ReadAssetReference(ContentNode node, out object? value)
    {
        value = new AssetReference();
        if (node.IsEmpty) return true;
        if (node["asset"] is not { } address) return ReportInvalid(typeof(AssetReference), node);
        if (store.Resolve(address) is not { } entry) return false;
        value = new AssetReference(entry.Id);
        return true;
    }

    private bool ReadReference(Type type, ContentNode node, SceneObject? from, out object? value)
    {
        value = null;
        if (node.IsEmpty) return true;
        if (node["asset"] is { } address)
        {
            value = store.LoadDependency(address, type);
            // The missing asset has been reported; a placeholder makes it visible in the game too.
            value ??= Placeholders.For(type, address.Text);
        }
        else if (node["at"] is { } path && Paths is not null && from is not null)
        {
            if (Paths.Find(path, from) is not { } target) return false;
            value = type.IsInstanceOfType(target) ? target : target.GetComponent(type);
            if (value is null) Report(path, $"{target.Name} has no {type.Name}");
        }
        else Report(node, $"a {type.Name} is expected, as {{ at: path }} or {{ asset: address }}");

        return value is not null;
    }

    private bool ReadEvent(Type type, ContentNode node, object? existing, SceneObject? from, out object? value)
    {
        var authored = (AuthoredEventBase)(existing ?? Activator.CreateInstance(type)!);
        value = authored;
        if (node.IsEmpty) return true;
        if (node.Kind != ContentNodeKind.List || Paths is null || from is null)
        {
            Report(node, "a list of calls is expected: { at: path, call: Component.Method }");
            return false;
        }

        authored.Calls.Clear();
        var argument = (type.IsGenericType ? type : type.BaseType)?.GenericTypeArguments.FirstOrDefault();
        foreach (var call in node.Items)
            if (new CallReader(this, Paths).Read(call, argument, from) is { } read) authored.Calls.Add(read);
        return true;
    }

    public Type? FindType(ContentNode at, string name, Type wanted)
    {
        var found = TypeRegistry.Find(name, wanted);
        if (found.Count == 1) return found[0];
        Report(at, found.Count == 0
            ? $"there is no {wanted.Name} named '{name}'"
            : $"'{name}' may be {string.Join(" or ", found.Select(static t => t.FullName))}: write the full name");
        return null;
    }

    public void Report(ContentNode at, string message) => store.Catalogue.Problems.Report(at.Place, message);

    public static bool TryNumber(ContentNode node, out float number) =>
        float.TryParse(node.Text, NumberStyles.Float, _culture, out number) && float.IsFinite(number);

    private bool ReportInvalid(Type type, ContentNode node)
    {
        var written = node.Kind == ContentNodeKind.Text ? $"'{node.Text}'" : node.Kind == ContentNodeKind.List ? "a list" : "a map";
        Report(node, type == typeof(Color) && node.Kind == ContentNodeKind.Text && !node.Text.StartsWith('#')
            ? $"{written} is not a colour of the palette"
            : $"{written} is not a valid {type.Name}");
        return false;
    }
}
