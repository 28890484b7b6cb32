namespace Korvex.Utilities.Scenario;

/// <summary>Initializes a voxel map in a development scene and paints authored strokes on it.</summary>
public sealed class TestVoxelBrush : Component
{
    [Authored] private VoxelMap _map = null!;
    [Authored] private List<Stroke> _strokes = [];

    protected override void OnStarted()
    {
        _map.Initialize();
        foreach (var stroke in _strokes)
        {
            _map.fillTypeIndex = stroke.Empties ? 1 : 0;
            _map.SetBrushSize(stroke.Size);
            _map.BrushPosition(stroke.Position);
        }
    }

    /// <summary>One application of the brush, at a world x and z.</summary>
    public sealed class Stroke
    {
        public Vector2 Position;
        public float Size = 1;
        public bool Empties;
    }
}
