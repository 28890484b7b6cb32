/*
 * Changes authored scene objects on behalf of clip events. Each public method resolves its targets
 * through the selection helpers of the base class, which warn about missing entries, and then
 * applies one engine call to what is left. SetLayer differs in that it takes two values in one
 * text and writes its own warnings.
 */
using Korvex.Engine;
using Korvex.Engine.Physics;

namespace Korvex.Quendel.Gameplay.AnimationEventHandler;

/// <summary>Lets clip events activate, destroy and detach scene objects, and change their layer.</summary>
[SingleOnObject]
public sealed class AnimationEventControlSceneObjects : AnimationEventBase
{
    private const string Noun = "SceneObject";
    private const int LayerCount = 32;

    [Authored] private List<SceneObject?> _sceneObjects = [];
    [Authored] private List<string> _parameterSeparators = ["."];

    public void ActivateObject(string name) => SetObjectActive(name, true);

    public void DeactivateObject(string name) => SetObjectActive(name, false);

    public void ActivateObjectAll() => SelectAll(_sceneObjects, "ActivateAll", Noun).ForEach(static target => target.SetActive(true));

    public void DeactivateObjectAll() => SelectAll(_sceneObjects, "DeactiveAll", Noun).ForEach(static target => target.SetActive(false));

    /// <summary>
    /// Acts on every match, where ActivateObject and DeactivateObject stop at the first.
    /// </summary>
    public void DestroyObject(string name) =>
        SelectOrWarn(_sceneObjects, name, nameof(DestroyObject), Noun).ForEach(static target => Destroy(target));

    public void UnparentObject(string name) =>
        SelectOrWarn(_sceneObjects, name, nameof(UnparentObject), Noun).ForEach(static target => target.SetParent(null));

    /// <summary>Takes "Target.Layer", where the layer is a number or a name. The target's children keep their layers.</summary>
    public void SetLayer(string concatenatedParameters)
    {
        // With "." as separator, "Door.8" gives the selector "Door" and the layer "8". Further
        // parts are ignored, so a target whose name contains the separator has to be addressed by
        // index.
        if (concatenatedParameters.Split(_parameterSeparators[0], StringSplitOptions.RemoveEmptyEntries) is not [var selector, var layerName, ..])
        {
            Warn(nameof(SetLayer), "No layer to set specified!");
            return;
        }

        // A number wins over a name, so a layer named with digits alone cannot be reached by that
        // name. Numbers are range-checked below like looked-up names: 31 passes, 32 is refused.
        var layer = TryParseInteger(layerName, out var number) ? number : Layers.IndexOf(layerName);
        if (GetTarget(selector) is not { } target) Warn(nameof(SetLayer), $"Unable to locate game object of name or index '{selector}'!");
        else if (layer is < 0 or >= LayerCount) Warn(nameof(SetLayer), $"Unable to locate valid layer for name or index '{layerName}'!");
        else target.Layer = layer;
    }

    private SceneObject? GetTarget(string selector) => Select(_sceneObjects, selector).FirstOrDefault();

    /// <summary>
    /// If several objects share the name, the first in list order is switched and the rest keep
    /// their state.
    /// </summary>
    private void SetObjectActive(string name, bool active) =>
        SelectOrWarn(_sceneObjects, name, active ? nameof(ActivateObject) : nameof(DeactivateObject), Noun).FirstOrDefault()?.SetActive(active);
}
