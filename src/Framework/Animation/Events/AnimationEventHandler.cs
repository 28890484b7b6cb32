/*
 * Creates copies of templates at this object's placement when a clip event asks for one. Both
 * public methods use Spawn for the copy and differ in the parent they give it; a missing template
 * is logged there and leaves nothing to attach. Destroying this component also removes the event
 * controls beside it.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Quendel.Core.Logging;

namespace Korvex.Quendel.Gameplay.AnimationEventHandler;

/// <summary>Spawns templates for clip events, and owns the event controls on its object.</summary>
[SingleOnObject]
public sealed class AnimationEventHandler : Component
{
#pragma warning disable CS0169, IDE0051 // read only by authoring tools
    [Authored] private bool _controlSceneObjectsEnabled;
    [Authored] private bool _controlParticleSystemsEnabled;
    [Authored] private bool _controlAnimatorsEnabled;
    [Authored] private bool _controlTrailsEnabled;
    [Authored] private bool _controlScriptsEnabled;
#pragma warning restore CS0169, IDE0051

    /// <summary>Spawns a sibling, which stays behind when this object moves on.</summary>
    public void SpawnTemplate(SceneObject? template) => Spawn(template, nameof(SpawnTemplate))?.SetParent(Owner.Parent);

    public void SpawnTemplateAsChild(SceneObject? template)
    {
        if (Spawn(template, nameof(SpawnTemplateAsChild)) is not { } copy) return;
        // Local position and rotation are cleared after attaching, since they are relative to the
        // parent: set earlier, they would refer to the wrong one.
        copy.SetParent(Owner, keepWorldPlacement: false);
        copy.Transform.LocalPosition = Vector3.Zero;
        copy.Transform.LocalRotation = Quaternion.Identity;
    }

    /// <summary>
    /// The controls are separate components, so they would outlive this one if it were removed
    /// alone. The object itself stays.
    /// </summary>
    protected override void OnDestroyed()
    {
        foreach (var control in Owner.GetComponents<AnimationEventBase>()) Destroy(control);
    }

    private SceneObject? Spawn(SceneObject? template, string operation)
    {
        if (IsMissing(template))
        {
            QuendelLogger.Instance.Warn($"{GetType().FullName} - {operation}: Template is missing!", Owner);
            return null;
        }

        var copy = Templates.Instantiate(template, Transform.Position, Transform.Rotation);
        // Replaces the template's own scale with the local scale of this object.
        copy.Transform.LocalScale = Transform.LocalScale;
        return copy;
    }
}
