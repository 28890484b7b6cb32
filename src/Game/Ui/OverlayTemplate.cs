namespace Korvex.Vantor.System;

/// <summary>
/// Opens the overlays that replace a phone's system screens. They bypass the UI director and outlive changes of area.
/// </summary>
internal static class OverlayTemplate
{
    /// <summary>Instantiates the template in Resources/Prefabs that is named after the component.</summary>
    public static T Open<T>()
        where T : Component
    {
        var path = $"Prefabs/{typeof(T).Name}";
        var template = App.Assets.LoadResource<SceneObject>(path)?.GetComponent<T>()
                       ?? throw new InvalidOperationException($"The resource '{path}' is missing or has no {typeof(T).Name}.");
        var overlay = Templates.Instantiate(template);
        overlay.Owner.Name = typeof(T).Name;
        Scenes.Keep(overlay.Owner);
        return overlay;
    }
}
