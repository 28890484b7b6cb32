/*
 * Creates one copy of the template per execution and hands it to the callback, while the base
 * class counts the executions and averages their duration. An exception from the callback is
 * logged here, but one from the instantiation itself reaches the caller.
 */
using Korvex.Engine;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Core;

/// <summary>Instantiates a number of copies of a scene object or of a component's object. Not used by the game.</summary>
public sealed class StaggerableInstantiation<T> : RepeatableStaggerableAction
    where T : EngineObject
{
    private readonly T _template;
    private readonly Transform? _parent;
    private readonly Action<T>? _callback;

    public StaggerableInstantiation(T template, Transform? parent, Action<T>? callback, int count)
        : base(count)
    {
        _template = template;
        _parent = parent;
        _callback = callback;
    }

    public override void Execute()
    {
        var instance = Instantiate();
        // Counted before the callback runs, so a failing callback still uses up its copy. With a
        // count of 3, the first execution leaves 2, and TrackExecutionTime divides by 3 - 2 = 1.
        RemainingCount--;
        try
        {
            _callback?.Invoke(instance);
        }
        catch (Exception exception)
        {
            QuendelLogger.Instance.Error(
                exception, "Exception in callback for staggered instantiation of '{0}'", _template.Name);
        }
    }

    private T Instantiate()
    {
        EngineObject instance = _template switch
        {
            SceneObject template => Templates.Instantiate(template, _parent?.Owner),
            Component template => Templates.Instantiate(template, _parent?.Owner),
            _ => throw new NotSupportedException($"A {_template.GetType()} cannot be instantiated."),
        };
        // The switch yields the common base type, so the copy has to be cast back to the
        // template's type.
        return (T)instance;
    }
}
