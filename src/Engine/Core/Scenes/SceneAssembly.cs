namespace Korvex.Engine;

/// <summary>Puts sleeping objects into a scene that is being built, or into a template.</summary>
public sealed class SceneAssembly
{
    private readonly Scene? _scene;

    internal SceneAssembly(Scene? scene) => _scene = scene;

    internal Scene? Scene => _scene;

    /// <summary>An object in a template, outside every scene.</summary>
    public static SceneAssembly ForTemplate() => new(null);

    /// <summary>A sleeping object. Its place in the order is the order of the calls.</summary>
    public SceneObject Create(string name, SceneObject? parent = null, Transform? transform = null)
    {
        var made = new SceneObject(name, transform ?? new Transform(), parent is null ? _scene : null);
        if (parent is not null) made.SetParent(parent, keepWorldPlacement: false);
        return made;
    }

    /// <summary>A sleeping component.</summary>
    public Component Add(SceneObject to, Type type)
    {
        var component = Component.Create(type);
        to.AttachComponent(component);
        return component;
    }

    public T Add<T>(SceneObject to) where T : Component => (T)Add(to, typeof(T));
}
