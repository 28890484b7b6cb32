namespace Korvex.Engine.Animation;

/// <summary>An animated value, bound to an object in one animator's hierarchy.</summary>
internal readonly struct AnimationTarget
{
    private readonly AnimatedValue? _value;

    private AnimationTarget(EngineObject owner, AnimatedValue? value)
    {
        Owner = owner;
        _value = value;
        Authored = Read();
    }

    public EngineObject? Owner { get; }

    /// <summary>The value before the animator first wrote it.</summary>
    public float Authored { get; }

    /// <summary>The result's Owner is null if the path cannot be resolved.</summary>
    public static AnimationTarget Resolve(SceneObject root, string path)
    {
        var slash = path.LastIndexOf('/');
        var found = slash < 0 ? root : root.FindChild(path[..slash]);
        var last = path[(slash + 1)..];
        if (found is null) return default;
        if (last == "active") return new AnimationTarget(found, null);
        var dot = last.IndexOf('.');
        if (dot < 0) return default;
        var (typeName, member) = (last[..dot], last[(dot + 1)..]);
        foreach (var component in found.Components)
        {
            for (var type = component.GetType(); type != typeof(Component) && type is not null; type = type.BaseType)
                if (type.Name == typeName && AnimatedValue.Find(component.GetType(), member) is { } value)
                    return new AnimationTarget(component, value);
        }

        return default;
    }

    public float Read() => _value is null ? (Owner as SceneObject)?.IsActive == true ? 1 : 0 : _value.Read(Owner!);

    public void Write(float value)
    {
        if (_value is null) ((SceneObject)Owner!).SetActive(value >= 0.5f);
        else _value.Write(Owner!, value);
    }
}
