using Korvex.Engine.Physics;

/// <summary>
/// A flat square of chunks that a round brush fills or empties. It has no chunks until <see cref="Initialize"/>. Turn its
/// object by 90° about x to lay it on the ground.
/// </summary>
public sealed class VoxelMap : Component
{
    [Authored] public float size = 2;

    /// <summary>Voxels along each side of a chunk.</summary>
    [Authored] public int voxelResolution = 8;

    /// <summary>Chunks along each side of the map.</summary>
    [Authored] public int chunkResolution = 2;

    /// <summary>Corners with an inner angle up to this many degrees stay sharp.</summary>
    [Authored] public float maxFeatureAngle = 135;

    /// <summary>Gives the chunks their material; without it they have the standard one.</summary>
    [Authored] public VoxelGrid? voxelGridTemplate;

    [Authored] public float brushSize = 1;

    /// <summary>The brush radius is this times the brush size, divided by the voxel size.</summary>
    [Authored] public float brushSizeModifier = 100;

    /// <summary>0 fills, any other value empties.</summary>
    [Authored] public int fillTypeIndex;

    // Settings for a tool that drives the brush. The map itself always paints a circle at the given position.
    [Authored] public Transform? stencilVisualization;
    [Authored] public bool snapToGrid;
    [Authored] public int stencilIndex;

    private readonly VoxelStencilCircle _stencil = new();
    private VoxelGrid[] _chunks = [];
    private float _chunkSize;
    private float _voxelSize;
    private Vector2 _leftBottomCorner;

    /// <summary>Creates empty chunks in place of any earlier ones.</summary>
    public void Initialize()
    {
        foreach (var chunk in _chunks) Destroy(chunk.Owner);
        _chunkSize = size / chunkResolution;
        _voxelSize = _chunkSize / voxelResolution;
        _chunks = new VoxelGrid[chunkResolution * chunkResolution];
        for (var i = 0; i < _chunks.Length; i++) CreateChunk(i, i % chunkResolution, i / chunkResolution);
        (GetComponent<BoxCollider>() ?? Owner.AddComponent<BoxCollider>()).Size = new Vector3(size, size, 0);
        _leftBottomCorner = new Vector2(Transform.Position.X, Transform.Position.Z) - new Vector2(size / 2);
    }

    public void SetBrushSize(float value) => brushSize = value;

    /// <summary>Paints at a world x and z.</summary>
    public void BrushPosition(Vector2 position) => EditVoxels(position - _leftBottomCorner);

    /// <summary>Paints at a position measured from the map's lower left corner.</summary>
    public void EditVoxels(Vector2 center)
    {
        if (_chunks.Length == 0) throw new InvalidOperationException("The voxel map is not initialized.");
        var radius = brushSizeModifier * brushSize / _voxelSize;
        _stencil.Initialize(fillTypeIndex == 0, radius);

        // One extra voxel includes the chunks whose seam cells change.
        var first = (center - new Vector2(radius + _voxelSize)) / _chunkSize;
        var last = (center + new Vector2(radius + _voxelSize)) / _chunkSize;

        // Descending, because a chunk reads its neighbours to the right and above.
        for (var y = Math.Min(chunkResolution - 1, (int)last.Y); y >= Math.Max(0, (int)first.Y); y--)
        {
            for (var x = Math.Min(chunkResolution - 1, (int)last.X); x >= Math.Max(0, (int)first.X); x--)
            {
                _stencil.SetCenter(center.X - x * _chunkSize, center.Y - y * _chunkSize);
                _chunks[y * chunkResolution + x].Apply(_stencil);
            }
        }
    }

    public void Clear()
    {
        foreach (var chunk in _chunks) chunk.ClearVoxels();
        foreach (var chunk in _chunks) chunk.Triangulate();
    }

    private void CreateChunk(int i, int x, int y)
    {
        var chunk = IsMissing(voxelGridTemplate) ? new SceneObject("Chunk").AddComponent<VoxelGrid>() : Templates.Instantiate(voxelGridTemplate);
        chunk.Owner.SetParent(Owner, keepWorldPlacement: false);
        chunk.Transform.LocalPosition = new Vector3(x * _chunkSize - size / 2, y * _chunkSize - size / 2, 0);
        chunk.Initialize(voxelResolution, _chunkSize, maxFeatureAngle);
        _chunks[i] = chunk;
        if (x > 0) _chunks[i - 1].xNeighbor = chunk;
        if (y > 0) _chunks[i - chunkResolution].yNeighbor = chunk;
        if (x > 0 && y > 0) _chunks[i - chunkResolution - 1].xyNeighbor = chunk;
    }
}
