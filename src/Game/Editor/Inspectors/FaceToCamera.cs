namespace Korvex.Utilities.AssetTest;

/// <summary>Keeps a billboard in a test scene facing the same way as a camera. Not used by the game.</summary>
public sealed class FaceToCamera : Component
{
    [Authored("_Camera")] private Camera _camera = null!;

    protected override void OnLateUpdate() => Transform.Rotation = _camera.Transform.Rotation;
}
