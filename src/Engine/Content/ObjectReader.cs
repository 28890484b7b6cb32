/*
 * Turns the parsed nodes of one scene or template file into objects, in two passes. Create walks
 * the tree, makes or copies each object, attaches it, applies its own properties at once and
 * queues component fields and 'set' overrides. FillFields works through both queues once the whole
 * tree exists. A null scene means that a template is being read, which changes how the root is
 * named and what a failed base template does. The queues are not emptied, so a reader serves a
 * single file.
 */
using System.Numerics;
using Korvex.Engine.Assets;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Content;

/// <summary>
/// Builds the objects of a scene or template. It creates all objects and components before it sets their fields, so forward
/// references work.
/// </summary>
internal sealed class ObjectReader
{
    private static readonly string[] _sceneKeys = ["address", "labels", "name", "objects"];

    private readonly AssetStore _store;
    private readonly AssetEntry _file;
    private readonly ValueReader _values;
    private readonly ObjectPaths _paths;
    private readonly List<SceneObject> _roots = [];
    /// <summary>
    /// Component nodes waiting for FillFields. Except holds the keys that AddComponent handles
    /// itself, so they are not taken for fields.
    /// </summary>
    private readonly List<(SceneObject Owner, object Target, ContentNode Fields, string[] Except)> _fields = [];
    private readonly List<(SceneObject Owner, ContentNode Set)> _overrides = [];
    private readonly Scene? _scene;

    public ObjectReader(AssetStore store, AssetEntry file, Scene? scene)
    {
        _store = store;
        _file = file;
        _scene = scene;
        // ObjectPaths holds this very list, so roots added later are visible to it. Passing a copy
        // would break path lookup.
        _paths = new ObjectPaths(_roots, scene is not null, store.Catalogue.Problems);
        _values = new ValueReader(store) { Paths = _paths };
    }

    public void ReadScene(ContentNode root)
    {
        foreach (var (key, _) in root.Entries)
            if (!_sceneKeys.Contains(key.Text)) _values.Report(key, $"a scene has no '{key.Text}'");
        foreach (var node in root["objects"]?.Items ?? [])
            if (Create(node, null) is { } created) _roots.Add(created);
        FillFields();
    }

    /// <param name="root">The file's content.</param>
    /// <param name="onCreated">Called before fields are set, so that they can reference the template itself.</param>
    public void ReadTemplate(ContentNode root, Action<SceneObject> onCreated)
    {
        // Without a usable root, onCreated is not called: either the node is not a map, or the
        // template it derives from could not be copied.
        if (Create(root, null) is not { } created) return;
        _roots.Add(created);
        onCreated(created);
        FillFields();
    }

    private SceneObject? Create(ContentNode node, SceneObject? parent)
    {
        if (node.Kind != ContentNodeKind.Map)
        {
            _values.Report(node, "an object is expected, with a name");
            return null;
        }

        var created = node["template"] is { } template ? Copy(template) : CreateNew(node, parent);
        var isMissing = created is null;
        // A template whose base is missing yields no object at all. Scene objects and children get
        // a placeholder instead, so the rest of the file still loads.
        if (isMissing && parent is null && _scene is null) return null;
        created ??= CreatePlaceholder(node, parent);
        // Attaching comes before Apply, so the object's children and paths are handled with the
        // object already in the tree. 'under' is searched from the parent, and the parent itself
        // is used if nothing is found.
        if (parent is not null) created.SetParent(ResolveParent(node["under"], parent), keepWorldPlacement: false);
        else if (_scene is not null) created.MoveTo(_scene);
        // A placeholder skips the keys that add to or change the template's content, but keeps its
        // name, position and other properties, so it stands where the instance would be.
        foreach (var (key, value) in node.Entries)
            if (!isMissing || key.Text is not ("set" or "children" or "components"))
                Apply(key, value, created, parent is null && _scene is null);
        // A template derived from another template is also named after its own file.
        if (created.Name == "" || (parent is null && _scene is null && node["name"] is null)) created.Name = _file.Name;
        return created;
    }

    private SceneObject CreateNew(ContentNode node, SceneObject? parent)
    {
        // Children of a UI object get a rectangle transform automatically.
        var isRect = node["rect"] is not null || (parent is not null && parent.Transform is RectTransform);
        return new SceneObject("", isRect ? new RectTransform() : new Transform(), null);
    }

    /// <summary>Creates a visible placeholder for a missing template. The error has already been reported.</summary>
    private SceneObject CreatePlaceholder(ContentNode node, SceneObject? parent)
    {
        var name = node["template"]!.Text;
        var created = CreateNew(node, parent);
        created.Name = name;
        if (created.Transform is RectTransform)
        {
            // Attach first: setting the sprite notifies the canvas through the owner.
            var image = new Image();
            created.AttachComponent(image);
            image.Sprite = Sprites.Placeholder;
        }
        else created.AttachComponent(new MeshRenderer { Mesh = Placeholders.Model(name).Meshes[0] });

        return created;
    }

    private SceneObject? Copy(ContentNode address)
    {
        if (_store.Resolve(address) is not { } entry) return null;
        // An entry that is still not loaded after Load is in the middle of its own build, because
        // the template contains itself. Copying it would duplicate a half-built object.
        if (_store.Load(entry, typeof(SceneObject)) is SceneObject template && _store.IsLoaded(entry)) return new Copier().Copy(template);
        _values.Report(address, _store.IsLoaded(entry) ? $"'{address.Text}' is not a template" : $"'{address.Text}' contains an instance of itself");
        return null;
    }

    /// <summary>Resolves 'under', which parents a child to an object inside a template instance.</summary>
    private SceneObject ResolveParent(ContentNode? under, SceneObject parent) =>
        under is null ? parent : _paths.Find(under, under.Text, parent) ?? parent;

    private void Apply(ContentNode key, ContentNode value, SceneObject to, bool isTemplateRoot)
    {
        switch (key.Text)
        {
            // Create has already used 'template' and 'under'. 'address' and 'labels' are accepted
            // at a template's root; elsewhere they fall to the default case and are reported as
            // unknown.
            case "template" or "under":
            case "address" or "labels" when isTemplateRoot:
                break;
            case "name":
                if (value.Text.Contains('/') || value.Text is "" or "." or "..") _values.Report(value, $"'{value.Text}' cannot be an object's name");
                else to.Name = value.Text;
                break;
            case "set":
                _overrides.Add((to, value));
                break;
            case "components":
                // Keys are applied in file order, so 'under' can name an object that exists by
                // now, such as one from the copied template or from a 'children' key above this
                // one, but not from one below.
                foreach (var component in value.Items) AddComponent(component, ResolveParent(component["under"], to));
                break;
            case "children":
                foreach (var child in value.Items) Create(child, to);
                break;
            default:
                if (!TrySetObjectProperty(key, key.Text, value, to)) _values.Report(key, $"an object has no '{key.Text}'");
                break;
        }
    }

    /// <summary>Sets a property of the object itself or its transform; returns false for other names.</summary>
    private bool TrySetObjectProperty(ContentNode at, string name, ContentNode value, SceneObject to)
    {
        // A known name returns true even if its value is rejected, so that callers do not go on to
        // report the name as unknown or look for a component field.
        switch (name)
        {
            case "active":
                if (_values.TryRead(typeof(bool), value, null, null, out var active)) to.SetActive((bool)active!);
                return true;
            case "tag":
                to.Tag = value.Text;
                // An unknown tag is reported but stays set, whereas an unknown layer leaves the
                // object's layer as it was.
                if (!_store.Catalogue.Project.Tags.Contains(value.Text)) _values.Report(value, $"the project has no tag '{value.Text}'");
                return true;
            case "layer":
                var layer = _store.Catalogue.Project.Layer(value.Text);
                if (layer >= 0) to.Layer = layer;
                else _values.Report(value, $"the project has no layer '{value.Text}'");
                return true;
            case "position":
                if (_values.TryRead(typeof(Vector3), value, null, null, out var position)) to.Transform.LocalPosition = (Vector3)position!;
                return true;
            case "rotation":
                if (_values.TryRead(typeof(Quaternion), value, null, null, out var rotation)) to.Transform.LocalRotation = (Quaternion)rotation!;
                return true;
            case "scale":
                // A single number scales all axes: 'scale: 2' gives (2, 2, 2).
                if (value.Kind == ContentNodeKind.Text && ValueReader.TryNumber(value, out var uniform)) to.Transform.LocalScale = new Vector3(uniform);
                else if (_values.TryRead(typeof(Vector3), value, null, null, out var scale)) to.Transform.LocalScale = (Vector3)scale!;
                return true;
            case "rect":
                if (to.Transform is not RectTransform) _values.Report(at, $"{to.Name} has no RectTransform");
                else if (value.Text == "fill" && to.Transform is RectTransform rect) Fill(rect);
                else _values.Fill(to.Transform, value);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Stretches the rectangle to fill its parent.</summary>
    private static void Fill(RectTransform rect)
    {
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.AnchoredPosition = Vector2.Zero;
        rect.SizeDelta = Vector2.Zero;
    }

    private void AddComponent(ContentNode node, SceneObject to)
    {
        // A component is either a plain type name or a map with a 'type' key. The plain form has
        // no fields to queue.
        var name = node.Kind == ContentNodeKind.Text ? node : node["type"];
        if (name is null)
        {
            _values.Report(node, "the component needs a 'type'");
            return;
        }

        if (_values.FindType(name, name.Text, typeof(Component)) is not { } type) return;
        if (type.IsDefined(typeof(SingleOnObjectAttribute), true) && to.GetComponent(type) is not null)
        {
            _values.Report(name, $"an object can have only one {type.Name}");
            return;
        }

        var component = Component.Create(type);
        to.AttachComponent(component);
        if (node.Kind != ContentNodeKind.Map) return;
        if (node["enabled"] is { } enabled && _values.TryRead(typeof(bool), enabled, null, null, out var flag)) component.Enabled = (bool)flag!;
        _fields.Add((to, component, node, ["type", "enabled", "under"]));
    }

    private void FillFields()
    {
        // Component fields come first, so that an override has the last word on a value that both
        // set.
        foreach (var (owner, target, fields, except) in _fields) _values.Fill(target, fields, except, owner);
        foreach (var (owner, set) in _overrides)
            foreach (var (key, value) in set.Entries)
                ApplyOverride(key, value, owner);
    }

    /// <summary>Applies an override: `path.field`, or `path.Component.field` if several components have the field.</summary>
    private void ApplyOverride(ContentNode key, ContentNode value, SceneObject instance)
    {
        // The last dot separates the field. 'Panel/Title.text' gives the path 'Panel/Title' and
        // the field 'text'. 'Panel/Title.Label.text' first gives the path 'Panel/Title.Label'; if
        // no object has that name, it is split again into the object 'Panel/Title' and the
        // component 'Label'. An object name therefore wins over a component name. Without a dot
        // the path is empty and means the instance itself.
        var dot = key.Text.LastIndexOf('.');
        var (path, field) = dot < 0 ? ("", key.Text) : (key.Text[..dot], key.Text[(dot + 1)..]);
        var owner = _paths.Follow(path, instance, out var problem);
        var component = "";
        // An ambiguous path is not retried as a component name, so the message about the two
        // objects is the one reported.
        if (owner is null && !problem.Contains("two objects"))
        {
            dot = path.LastIndexOf('.');
            component = path[(dot + 1)..];
            owner = _paths.Follow(dot < 0 ? "" : path[..dot], instance, out _);
        }

        if (owner is null)
        {
            _values.Report(key, problem);
            return;
        }

        // Object properties win over component fields of the same name. To reach a component's own
        // 'tag' field, the key must name the component, as in 'Marker.tag'.
        if (component == "" && TrySetObjectProperty(key, field, value, owner)) return;
        Component? target = null;
        foreach (var candidate in owner.Components)
        {
            if (component != "" && candidate.GetType().Name != component) continue;
            // 'enabled' matches any component without a field lookup, so on an object with several
            // components the key must name one of them.
            if (field != "enabled" && AuthoredType.Of(candidate.GetType()).Find(field) is null) continue;
            if (target is not null)
            {
                _values.Report(key, $"several components of {owner.Name} have '{field}': write {candidate.GetType().Name}.{field}");
                return;
            }

            target = candidate;
        }

        // If the key names a component, the message is the one from the first path lookup, which
        // covers the full path.
        if (target is null) _values.Report(key, component == "" ? $"{owner.Name} has no field '{field}'" : problem);
        else if (field != "enabled") _values.Set(target, key, field, value, owner);
        else if (_values.TryRead(typeof(bool), value, null, null, out var flag)) target.Enabled = (bool)flag!;
    }
}
