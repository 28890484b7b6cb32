using Korvex.Engine.Input;
using Korvex.Vantor.Utilities;

namespace Korvex.Prototype.Debug;

/// <summary>Marks the ground under the pointer with a vertical debug line, to check the ground's colliders. Not used by the game.</summary>
public sealed class PrintHeight : Component
{
    private const float Length = 100;

    protected override void OnUpdate()
    {
        if (Camera.Main is { } camera && TouchUtils.RayCastScreenToGroundPosition(PlayerInput.Pointer, camera, out var ground))
            DebugLines.Draw(ground, ground + Vectors.Up * Length, Color.Red);
    }
}
