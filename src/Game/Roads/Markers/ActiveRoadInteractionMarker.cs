using Korvex.Engine.Animation;

namespace Korvex.Vantor.Core.Roads.HUD;

/// <summary>The marker on the ground that follows the end of the road being drawn.</summary>
public sealed class ActiveRoadInteractionMarker : Component
{
    [Authored] private Animator _animator = null!;

    public void SetVisible(bool visible) => _animator.SetBool("Visible", visible);

    public void SetPosition(Vector3 position) => Transform.Position = position;

    public void ToggleMode() => _animator.SetTrigger("ToggleMode");
}
