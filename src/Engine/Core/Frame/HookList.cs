namespace Korvex.Engine;

/// <summary>A per-frame component hook. Implemented by structs, so that the generic loop calls it without indirection.</summary>
internal interface IFrameHook
{
    static abstract Hooks Kind { get; }

    static abstract void Call(Component component);

    /// <summary>The component's index in the hook list; -1 if it is not in the list.</summary>
    static abstract ref int Slot(Component component);
}

/// <summary>Running components with one per-frame hook, in the order in which they were enabled.</summary>
internal sealed class HookList<THook> where THook : struct, IFrameHook
{
    private Component?[] _components = new Component?[64];
    private int _count;
    private int _emptySlots;

    public void Add(Component component)
    {
        if (!component.Kind.Has(THook.Kind)) return;
        GrowingArray.Reserve(ref _components, _count + 1);
        THook.Slot(component) = _count;
        _components[_count++] = component;
    }

    public void Remove(Component component)
    {
        ref var slot = ref THook.Slot(component);
        if (slot < 0) return;
        _components[slot] = null;
        slot = -1;
        _emptySlots++;
    }

    /// <summary>Components enabled during the pass first run in the next one; components disabled during it are skipped.</summary>
    public void Run()
    {
        if (_emptySlots > 0) Compact();
        var count = _count;
        for (var i = 0; i < count; i++)
        {
            try
            {
                for (; i < count; i++)
                    if (_components[i] is { } component) THook.Call(component);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, _components[i]);
            }
        }
    }

    private void Compact()
    {
        var to = 0;
        for (var from = 0; from < _count; from++)
        {
            if (_components[from] is not { } component) continue;
            _components[to] = component;
            THook.Slot(component) = to++;
        }

        Array.Clear(_components, to, _count - to);
        _count = to;
        _emptySlots = 0;
    }
}
