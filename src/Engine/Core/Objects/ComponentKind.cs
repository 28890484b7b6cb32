using System.Collections.Concurrent;
using System.Reflection;

namespace Korvex.Engine;

/// <summary>Caches which hooks a component type overrides.</summary>
internal sealed class ComponentKind
{
    private static readonly ConcurrentDictionary<Type, ComponentKind> _kinds = new();

    private static readonly (Hooks Hook, string Method)[] _methods =
    [
        (Hooks.Created, "OnCreated"), (Hooks.Enabled, "OnEnabled"), (Hooks.Disabled, "OnDisabled"),
        (Hooks.Started, "OnStarted"), (Hooks.FixedStep, "OnFixedStep"), (Hooks.Update, "OnUpdate"),
        (Hooks.LateUpdate, "OnLateUpdate"), (Hooks.Destroyed, "OnDestroyed"), (Hooks.Quitting, "OnQuitting"),
        (Hooks.TransformChanged, "OnTransformChanged"), (Hooks.ChildrenChanged, "OnChildrenChanged"),
        (Hooks.RectChanged, "OnRectChanged"), (Hooks.GroupChanged, "OnGroupChanged"),
        (Hooks.CanvasSwitched, "OnCanvasSwitched"), (Hooks.ValuesAnimated, "OnValuesAnimated"),
    ];

    private readonly Hooks _hooks;

    private ComponentKind(Type type)
    {
        foreach (var (hook, name) in _methods)
        {
            var method = type.GetMethod(name, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public, []);
            if (method is not null && method.DeclaringType != typeof(Component)) _hooks |= hook;
        }
    }

    public static ComponentKind Of(Type type) => _kinds.GetOrAdd(type, static t => new ComponentKind(t));

    public bool Has(Hooks hook) => (_hooks & hook) != 0;
}
