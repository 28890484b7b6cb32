namespace Korvex.Engine;

/// <summary>Adds objects to a template or to a scene under construction, without running their hooks.</summary>
public sealed class SceneAssembly
{
    private readonly Scene? _scene;

    internal SceneAssembly(Scene? scene) => _scene = scene;

    internal Scene? Scene => _scene;

    /// <summary>Builds a template, whose objects belong to no scene.</summary>
    public static SceneAssembly ForTemplate() => new(null);

    /// <summary>Creates an object. Siblings are ordered by call order.</summary>
    public SceneObject Create(string name, SceneObject? parent = null, Transform? transform = null)
    {
        var made = new SceneObject(name, transform ?? new Transform(), parent is null ? _scene : null);
        if (parent is not null) made.SetParent(parent, keepWorldPlacement: false);
        return made;
    }

    /// <summary>Adds a component without running its hooks.</summary>
    public Component Add(SceneObject to, Type type)
    {
        var component = Component.Create(type);
        to.AttachComponent(component);
        return component;
    }

    public T Add<T>(SceneObject to) where T : Component => (T)Add(to, typeof(T));
}
