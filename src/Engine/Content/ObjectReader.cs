using System.Numerics;
using Korvex.Engine.Assets;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;

namespace Korvex.Engine.Content;

/// <summary>
/// Makes the objects of a scene or template. First all objects and components, then their fields: so a reference finds
/// what stands further down.
/// </summary>
internal sealed class ObjectReader
{
    private static readonly string[] _sceneKeys = ["address", "labels", "name", "objects"];

    private readonly AssetStore _store;
    private readonly AssetEntry _file;
    private readonly ValueReader _values;
    private readonly ObjectPaths _paths;
    private readonly List<SceneObject> _roots = [];
    private readonly List<(SceneObject Owner, object Target, ContentNode Fields, string[] Except)> _fields = [];
    private readonly List<(SceneObject Owner, ContentNode Set)> _differences = [];
    private readonly Scene? _scene;

    public ObjectReader(AssetStore store, AssetEntry file, Scene? scene)
    {
        _store = store;
        _file = file;
        _scene = scene;
        _paths = new ObjectPaths(_roots, scene is not null, store.Catalogue.Problems);
        _values = new ValueReader(store) { Paths = _paths };
    }

    public void ReadScene(ContentNode root)
    {
        foreach (var (key, _) in root.Entries)
            if (!_sceneKeys.Contains(key.Text)) _values.Report(key, $"a scene has no '{key.Text}'");
        foreach (var node in root["objects"]?.Items ?? [])
            if (Create(node, null) is { } made) _roots.Add(made);
        FillFields();
    }

    /// <param name="root">The file's content.</param>
    /// <param name="whenMade">Called before fields are filled, so that these may refer to this very template.</param>
    public void ReadTemplate(ContentNode root, Action<SceneObject> whenMade)
    {
        if (Create(root, null) is not { } made) return;
        _roots.Add(made);
        whenMade(made);
        FillFields();
    }

    private SceneObject? Create(ContentNode node, SceneObject? parent)
    {
        if (node.Kind != ContentNodeKind.Map)
        {
            _values.Report(node, "an object is expected, with a name");
            return null;
        }

        var made = node["template"] is { } template ? Copy(template) : CreateNew(node, parent);
        var isMissing = made is null;
        if (isMissing && parent is null && _scene is null) return null;
        made ??= StandIn(node, parent);
        if (parent is not null) made.SetParent(Holder(node["under"], parent), keepWorldPlacement: false);
        else if (_scene is not null) made.MoveTo(_scene);
        foreach (var (key, value) in node.Entries)
            if (!isMissing || key.Text is not ("set" or "children" or "components"))
                Apply(key, value, made, parent is null && _scene is null);
        // Also a template that begins as a copy of another one.
        if (made.Name == "" || (parent is null && _scene is null && node["name"] is null)) made.Name = _file.Name;
        return made;
    }

    private SceneObject CreateNew(ContentNode node, SceneObject? parent)
    {
        // What lies on a canvas is placed by a rectangle, so a child needs no word to become one as well.
        var isRect = node["rect"] is not null || (parent is not null && parent.Transform is RectTransform);
        return new SceneObject("", isRect ? new RectTransform() : new Transform(), null);
    }

    /// <summary>Shows where a template is missing, which has been reported.</summary>
    private SceneObject StandIn(ContentNode node, SceneObject? parent)
    {
        var name = node["template"]!.Text;
        var made = CreateNew(node, parent);
        made.Name = name;
        if (made.Transform is RectTransform)
        {
            // A graphic tells its canvas of every change, so it needs its object first.
            var image = new Image();
            made.AttachComponent(image);
            image.Sprite = Sprites.Placeholder;
        }
        else made.AttachComponent(new MeshRenderer { Mesh = Placeholders.Model(name).Meshes[0] });

        return made;
    }

    private SceneObject? Copy(ContentNode address)
    {
        if (_store.Resolve(address) is not { } entry) return null;
        if (_store.Load(entry, typeof(SceneObject)) is SceneObject template && _store.IsLoaded(entry)) return new Copier().Copy(template);
        _values.Report(address, _store.IsLoaded(entry) ? $"'{address.Text}' is no template" : $"'{address.Text}' holds a copy of itself");
        return null;
    }

    /// <summary>A child may hang deeper inside a template's instance.</summary>
    private SceneObject Holder(ContentNode? under, SceneObject parent) =>
        under is null ? parent : _paths.Find(under, under.Text, parent) ?? parent;

    private void Apply(ContentNode key, ContentNode value, SceneObject to, bool isTemplateRoot)
    {
        switch (key.Text)
        {
            case "template" or "under":
            case "address" or "labels" when isTemplateRoot:
                break;
            case "name":
                if (value.Text.Contains('/') || value.Text is "" or "." or "..") _values.Report(value, $"'{value.Text}' cannot be an object's name");
                else to.Name = value.Text;
                break;
            case "set":
                _differences.Add((to, value));
                break;
            case "components":
                foreach (var component in value.Items) AddComponent(component, to);
                break;
            case "children":
                foreach (var child in value.Items) Create(child, to);
                break;
            default:
                if (!SetOwn(key, key.Text, value, to)) _values.Report(key, $"an object has no '{key.Text}'");
                break;
        }
    }

    /// <summary>What an object has without any component.</summary>
    private bool SetOwn(ContentNode at, string name, ContentNode value, SceneObject to)
    {
        switch (name)
        {
            case "active":
                if (_values.TryRead(typeof(bool), value, null, null, out var active)) to.SetActive((bool)active!);
                return true;
            case "tag":
                to.Tag = value.Text;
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
                if (value.Kind == ContentNodeKind.Text && ValueReader.TryNumber(value, out var even)) to.Transform.LocalScale = new Vector3(even);
                else if (_values.TryRead(typeof(Vector3), value, null, null, out var scale)) to.Transform.LocalScale = (Vector3)scale!;
                return true;
            case "rect":
                if (to.Transform is not RectTransform) _values.Report(at, $"{to.Name} is no rectangle");
                else if (value.Text == "fill" && to.Transform is RectTransform rect) Fill(rect);
                else _values.Fill(to.Transform, value);
                return true;
            default:
                return false;
        }
    }

    /// <summary>As large as the parent.</summary>
    private static void Fill(RectTransform rect)
    {
        rect.AnchorMin = Vector2.Zero;
        rect.AnchorMax = Vector2.One;
        rect.AnchoredPosition = Vector2.Zero;
        rect.SizeDelta = Vector2.Zero;
    }

    private void AddComponent(ContentNode node, SceneObject to)
    {
        var name = node.Kind == ContentNodeKind.Text ? node : node["type"];
        if (name is null)
        {
            _values.Report(node, "'type' has to name the component");
            return;
        }

        if (_values.FindType(name, name.Text, typeof(Component)) is not { } type) return;
        if (type.IsDefined(typeof(SingleOnObjectAttribute), true) && to.GetComponent(type) is not null)
        {
            _values.Report(name, $"an object takes only one {type.Name}");
            return;
        }

        var component = Component.Create(type);
        to.AttachComponent(component);
        if (node.Kind != ContentNodeKind.Map) return;
        if (node["enabled"] is { } enabled && _values.TryRead(typeof(bool), enabled, null, null, out var flag)) component.Enabled = (bool)flag!;
        _fields.Add((to, component, node, ["type", "enabled"]));
    }

    private void FillFields()
    {
        foreach (var (owner, target, fields, except) in _fields) _values.Fill(target, fields, except, owner);
        foreach (var (owner, set) in _differences)
            foreach (var (key, value) in set.Entries)
                SetDifference(key, value, owner);
    }

    /// <summary>`path.field`, or `path.Component.field` where several components have the field.</summary>
    private void SetDifference(ContentNode key, ContentNode value, SceneObject instance)
    {
        var dot = key.Text.LastIndexOf('.');
        var (path, field) = dot < 0 ? ("", key.Text) : (key.Text[..dot], key.Text[(dot + 1)..]);
        var owner = _paths.Follow(path, instance, out var problem);
        var component = "";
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

        if (component == "" && SetOwn(key, field, value, owner)) return;
        Component? target = null;
        foreach (var candidate in owner.Components)
        {
            if (component != "" && candidate.GetType().Name != component) continue;
            if (field != "enabled" && AuthoredType.Of(candidate.GetType()).Find(field) is null) continue;
            if (target is not null)
            {
                _values.Report(key, $"several components of {owner.Name} have '{field}': write {candidate.GetType().Name}.{field}");
                return;
            }

            target = candidate;
        }

        if (target is null) _values.Report(key, component == "" ? $"{owner.Name} has no field '{field}'" : problem);
        else if (field != "enabled") _values.Set(target, key, field, value, owner);
        else if (_values.TryRead(typeof(bool), value, null, null, out var flag)) target.Enabled = (bool)flag!;
    }
}
