/*
 * Copies a tree in two passes that share the _copies map. CopyObjects first creates the objects
 * and components and records each original with its copy; Copy then fills the component fields
 * through CopyFields and CopyValue, which call each other for nested records. CopyOf reads the
 * same map, so it works only after Copy and throws for an object that was not copied.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Numerics;

namespace Korvex.Engine;

/// <summary>
/// Deep-copies object trees. References within the tree are remapped to the copy, other authored values are cloned, and assets
/// and objects outside the tree stay shared.
/// </summary>
internal sealed class Copier
{
    /// <summary>
    /// Caches the answer of IsPlain per type for all copiers. A struct of an int and a string is
    /// plain and returned as it is; a struct that holds a List is not, and is copied field by
    /// field.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, bool> _isPlain = new();

    private readonly Dictionary<EngineObject, EngineObject> _copies = [];
    /// <summary>
    /// Compares by identity, so two equal but separate records stay separate, while one record
    /// reachable from two fields remains shared in the copy.
    /// </summary>
    private readonly Dictionary<object, object> _records = new(ReferenceEqualityComparer.Instance);

    /// <summary>Returns a copy that belongs to no scene and is not awake.</summary>
    public SceneObject Copy(SceneObject original)
    {
        var copy = CopyObjects(original, null);
        // Fields wait until the whole tree exists, because a component may refer to one that is
        // created later. Filling them only reads _copies, so the loop is not disturbed.
        foreach (var (from, to) in _copies)
            if (from is Component) CopyFields(from, to);
        return copy;
    }

    /// <summary>Returns the copy of an object or component of the copied tree.</summary>
    public T CopyOf<T>(T original) where T : EngineObject => (T)_copies[original];

    private SceneObject CopyObjects(SceneObject original, SceneObject? parent)
    {
        var transform = (Transform)Component.Create(original.Transform.GetType());
        var copy = new SceneObject(original.Name, transform, null) { Tag = original.Tag, Layer = original.Layer };
        copy.SetActive(original.IsActive);
        _copies[original] = copy;
        _copies[original.Transform] = transform;
        if (parent is not null) copy.SetParent(parent, keepWorldPlacement: false);
        // Starts at 1 because the transform, taken to be component 0, was already created and
        // recorded above.
        for (var i = 1; i < original.Components.Count; i++)
        {
            var component = original.Components[i];
            // A component awaiting destruction is left out unless its whole object is too. It gets
            // no entry in _copies, so fields that refer to it keep pointing to the original.
            if (component.IsPendingDestroy && !original.IsPendingDestroy) continue;
            var componentCopy = Component.Create(component.GetType());
            copy.AttachComponent(componentCopy);
            componentCopy.Enabled = component.Enabled;
            _copies[component] = componentCopy;
        }

        for (var i = 0; i < original.Children.Count; i++) CopyObjects(original.Children[i], copy);
        return copy;
    }

    private void CopyFields(object from, object to)
    {
        var fields = AuthoredType.Of(from.GetType()).Fields;
        for (var i = 0; i < fields.Count; i++) fields[i].Set(to, CopyValue(fields[i].Get(from)));
    }

    private object? CopyValue(object? value)
    {
        switch (value)
        {
            case null or string or global::System.Reflection.MemberInfo or Delegate:
                return value;
            case EngineObject reference:
                // A reference outside the tree has no entry and falls back to itself, which keeps
                // assets shared.
                return _copies.GetValueOrDefault(reference, reference);
        }

        var type = value.GetType();
        if (IsPlain(type)) return value;
        if (_records.TryGetValue(value, out var known)) return known;
        if (value is Array array)
        {
            var elements = Array.CreateInstance(type.GetElementType()!, array.Length);
            // Recorded before the elements are copied, so that an array that contains itself
            // through a record finds this copy instead of recursing forever. Lists, dictionaries
            // and records follow the same order.
            _records[value] = elements;
            for (var i = 0; i < array.Length; i++) elements.SetValue(CopyValue(array.GetValue(i)), i);
            return elements;
        }

        if (value is IList list && type.IsGenericType)
        {
            var items = (IList)Activator.CreateInstance(type)!;
            _records[value] = items;
            foreach (var item in list) items.Add(CopyValue(item));
            return items;
        }

        if (value is IDictionary map && type.IsGenericType)
        {
            var entries = (IDictionary)Activator.CreateInstance(type)!;
            _records[value] = entries;
            foreach (DictionaryEntry entry in map) entries.Add(CopyValue(entry.Key)!, CopyValue(entry.Value));
            return entries;
        }

        // The constructor initializes what is not copied, such as an event's listeners.
        var copy = type.IsValueType || type.GetConstructor(Type.EmptyTypes) is not null
            ? Activator.CreateInstance(type)!
            : global::System.Runtime.CompilerServices.RuntimeHelpers.GetUninitializedObject(type);
        // Structs are not recorded: reading a struct field by reflection boxes it anew each time,
        // so the box has no lasting identity.
        if (!type.IsValueType) _records[value] = copy;
        // Event bindings pass through here as well, so an EventCall whose Target lies in the tree
        // ends up calling the copied component.
        CopyFields(value, copy);
        return copy;
    }

    /// <summary>True for values that contain no references and can be copied by assignment.</summary>
    private static bool IsPlain(Type type) => _isPlain.GetOrAdd(type, static t =>
        t.IsPrimitive || t.IsEnum || t == typeof(decimal) || t == typeof(Guid) || t == typeof(DateTime) || t == typeof(TimeSpan) ||
        t == typeof(Vector2) || t == typeof(Vector3) || t == typeof(Vector4) || t == typeof(Quaternion) ||
        (t.IsValueType && AuthoredType.Of(t).Fields.All(static f => f.Type == typeof(string) || IsPlain(f.Type))));
}
