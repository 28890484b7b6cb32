namespace Korvex.Engine.Ui;

/// <summary>Finds and calls the components that handle an event.</summary>
internal static class Handlers
{
    /// <summary>Finds this object or its nearest ancestor with an enabled handler of the type.</summary>
    public static SceneObject? Nearest<T>(SceneObject? from) where T : class
    {
        for (var at = from; at is not null; at = at.Parent)
            if (Has<T>(at)) return at;
        return null;
    }

    public static bool Has<T>(SceneObject at) where T : class
    {
        for (var i = 0; i < at.Components.Count; i++)
            if (at.Components[i] is T and { } found && ((Component)(object)found) is { IsActiveAndEnabled: true, IsPendingDestroy: false })
                return true;
        return false;
    }

    /// <summary>Calls all handlers of the type on one object; by default only the enabled ones.</summary>
    public static void Call<T>(SceneObject? at, PointerEvent e, Action<T, PointerEvent> call, bool includeDisabled = false) where T : class
    {
        if (EngineObject.IsMissing(at)) return;
        for (var i = 0; i < at.Components.Count; i++)
        {
            if (at.Components[i] is not T handler) continue;
            var component = at.Components[i];
            if (component.IsDestroyed || (!includeDisabled && !component.IsActiveAndEnabled)) continue;
            try
            {
                call(handler, e);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, component);
            }
        }
    }
}
