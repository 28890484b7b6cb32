/// <summary>
/// One chunk of a <see cref="VoxelMap"/>, in its local x/y plane. Its mesh includes the cells up to the first voxels of the
/// chunks to the right and above, so the map has no gaps.
/// </summary>
public sealed class VoxelGrid : Component
{
    /// <summary>Voxels along each side.</summary>
    public int resolution;

    /// <summary>For tools that show single voxels; the chunk itself does not instantiate it.</summary>
    [Authored] public SceneObject? voxelTemplate;

    public VoxelGrid? xNeighbor, yNeighbor, xyNeighbor;

    /// <summary>One slot per voxel, all empty: the chunk is drawn with one material.</summary>
    public Material?[] voxelMaterials = [];

    private readonly List<Vector3> _vertices = [];
    private readonly List<int> _triangles = [];

    // Copies of the neighbours' voxels: the column beyond the last one, and the row above the last one.
    private Voxel[] _dummyColumn = [];
    private Voxel[] _dummyRow = [];

    private Voxel[] _voxels = [];

    // Vertex indices of two rows: that of voxel x at 2x, that of the crossing to its right at 2x + 1.
    private int[] _rowCacheMin = [];
    private int[] _rowCacheMax = [];

    private VoxelCellMesher _mesher = null!;
    private Mesh? _mesh;
    private float _voxelSize;
    private float _gridSize;

    /// <summary>Dummies included.</summary>
    private int LastColumn => xNeighbor is null ? resolution - 1 : resolution;

    private int LastRow => yNeighbor is null ? resolution - 1 : resolution;

    /// <summary>Corners with an inner angle up to <paramref name="maxFeatureAngle"/> degrees stay sharp.</summary>
    public void Initialize(int resolution, float size, float maxFeatureAngle)
    {
        this.resolution = resolution;
        _gridSize = size;
        _voxelSize = size / resolution;
        _voxels = new Voxel[resolution * resolution];
        for (var i = 0; i < _voxels.Length; i++) CreateVoxel(i, i % resolution, i / resolution);
        voxelMaterials = new Material?[_voxels.Length];
        _dummyColumn = [.. Enumerable.Range(0, resolution + 1).Select(static _ => new Voxel())];
        _dummyRow = [.. Enumerable.Range(0, resolution).Select(static _ => new Voxel())];
        _rowCacheMin = new int[2 * resolution + 1];
        _rowCacheMax = new int[2 * resolution + 1];
        _mesher = new VoxelCellMesher(_vertices, _triangles, MathF.Cos(float.DegreesToRadians(maxFeatureAngle)));
        _mesh ??= new Mesh { Name = "VoxelGrid Mesh" };
        Triangulate();
    }

    public void Refresh() => Triangulate();

    /// <summary>Does nothing, because voxels are not drawn one by one.</summary>
    public void SetVoxelColors()
    {
    }

    /// <summary>Paints with a stencil whose centre is in this chunk's coordinates. The neighbours must be painted first.</summary>
    public void Apply(VoxelStencil stencil)
    {
        var xStart = Math.Max(0, (int)(stencil.XStart / _voxelSize));
        var xEnd = Math.Min(resolution - 1, (int)(stencil.XEnd / _voxelSize));
        var yStart = Math.Max(0, (int)(stencil.YStart / _voxelSize));
        var yEnd = Math.Min(resolution - 1, (int)(stencil.YEnd / _voxelSize));
        for (var y = yStart; y <= yEnd; y++)
        {
            for (var x = xStart; x <= xEnd; x++) stencil.Apply(At(x, y));
        }

        UpdateDummies();
        for (var y = Math.Max(0, yStart - 1); y <= yEnd; y++)
        {
            for (var x = Math.Max(0, xStart - 1); x <= xEnd; x++)
            {
                if (x < LastColumn) stencil.SetHorizontalCrossing(At(x, y), At(x + 1, y));
                if (y < LastRow) stencil.SetVerticalCrossing(At(x, y), At(x, y + 1));
            }
        }

        Triangulate();
    }

    public void Triangulate()
    {
        if (_mesh is null) throw new InvalidOperationException("The chunk is not initialized.");
        _vertices.Clear();
        _triangles.Clear();
        UpdateDummies();
        CacheRow(0);
        for (var y = 0; y < LastRow; y++)
        {
            CacheRow(y + 1);
            TriangulateRow(y);
        }

        _mesh.Positions = [.. _vertices];
        _mesh.Normals = [.. Enumerable.Repeat(-Vector3.UnitZ, _vertices.Count)];
        _mesh.Colors = [.. Enumerable.Repeat(Vector4.One, _vertices.Count)];
        _mesh.Parts = _triangles.Count == 0 ? [] : [[.. _triangles]];
        _mesh.MarkChanged();
        (GetComponent<MeshRenderer>() ?? Owner.AddComponent<MeshRenderer>()).Mesh = _mesh;
    }

    /// <summary>Empties all voxels without triangulating.</summary>
    internal void ClearVoxels()
    {
        foreach (var voxel in _voxels) voxel.Clear();
    }

    protected override void OnDestroyed() => Destroy(_mesh);

    private void CreateVoxel(int i, int x, int y) =>
        _voxels[i] = new Voxel(x, y, _voxelSize, new Vector3(x + 0.5f, 0, y + 0.5f) * _voxelSize);

    private Voxel At(int x, int y) => x == resolution ? _dummyColumn[y] : y == resolution ? _dummyRow[x] : _voxels[y * resolution + x];

    private void UpdateDummies()
    {
        for (var i = 0; i < resolution; i++)
        {
            if (xNeighbor is not null) _dummyColumn[i].BecomeXDummyOf(xNeighbor.At(0, i), _gridSize);
            if (yNeighbor is not null) _dummyRow[i].BecomeYDummyOf(yNeighbor.At(i, 0), _gridSize);
        }

        if (xyNeighbor is not null) _dummyColumn[resolution].BecomeXYDummyOf(xyNeighbor.At(0, 0), _gridSize);
    }

    private void CacheRow(int y)
    {
        (_rowCacheMin, _rowCacheMax) = (_rowCacheMax, _rowCacheMin);
        for (var x = 0; x <= LastColumn; x++)
        {
            var voxel = At(x, y);
            if (voxel.state) _rowCacheMax[2 * x] = AddVertex(voxel.position);
            if (x < LastColumn && voxel.state != At(x + 1, y).state) _rowCacheMax[2 * x + 1] = AddVertex(voxel.XEdgePoint);
        }
    }

    private void TriangulateRow(int y)
    {
        var left = AddVerticalCrossing(0, y);
        for (var x = 0; x < LastColumn; x++)
        {
            var right = AddVerticalCrossing(x + 1, y);
            var i = 2 * x;
            _mesher.Add(At(x, y), At(x + 1, y), At(x, y + 1), At(x + 1, y + 1), new CellVertices(
                A: _rowCacheMin[i], B: _rowCacheMin[i + 2], C: _rowCacheMax[i], D: _rowCacheMax[i + 2],
                AB: _rowCacheMin[i + 1], AC: left, BD: right, CD: _rowCacheMax[i + 1]));
            left = right;
        }
    }

    /// <summary>Returns -1 for an edge without a crossing.</summary>
    private int AddVerticalCrossing(int x, int y) => At(x, y).state != At(x, y + 1).state ? AddVertex(At(x, y).YEdgePoint) : -1;

    private int AddVertex(Vector2 position)
    {
        _vertices.Add(new Vector3(position, 0));
        return _vertices.Count - 1;
    }
}
