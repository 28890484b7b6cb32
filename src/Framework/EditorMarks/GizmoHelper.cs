using Korvex.Engine;

namespace Korvex.Quendel.EditorExtensions;

/// <summary>Exists for authoring tools only; in the running game it removes itself.</summary>
public sealed class GizmoHelper : Component
{
    protected override void OnStarted() => Destroy(this);
}
