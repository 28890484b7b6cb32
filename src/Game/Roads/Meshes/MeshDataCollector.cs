/*
 * Assembles one mesh from independent strips and fans. Builders are submitted first; GetMesh then
 * adds up their counts, allocates the buffers and lets each builder write into them in turn.
 * CurrentVertex and the triangle count are the shared write positions: a builder takes
 * CurrentVertex as the base of its indices and moves it on with each vertex it adds. Builders can
 * check the space for their whole output through CanHandle, and each single write is checked again
 * here.
 */
namespace Korvex.Utilities.Scenario.Roads;

/// <summary>One strip or fan of a procedural mesh. Builders are values, so a submitted one is a snapshot.</summary>
public interface IBuildMeshComponent
{
    (int Vertices, int Triangles) GetVertexCount();

    /// <summary>
    /// Must write just as many vertices and triangles as GetVertexCount reports. Fewer would leave
    /// zeroed entries in the mesh, and more would take the space of the builders that follow.
    /// </summary>
    void GenerateGeometry(MeshDataCollector collector);
}

/// <summary>Gathers builders and lets them write one mesh into buffers of exactly the right size.</summary>
public sealed class MeshDataCollector(float boundsDistance)
{
    /// <summary>The progress of a vertex that is not part of a row along its strip.</summary>
    public const float NoProgress = -1f;

    /// <summary>
    /// Fixed, like boundsDistance, and not measured from the vertices, so positions further out do
    /// not enlarge the bounds.
    /// </summary>
    private const float BoundsHeight = 0.5f;

    private static readonly ILogger _logger = LoggerProvider.Get<MeshDataCollector>();

    private readonly List<IBuildMeshComponent> _meshBuilders = [];
    private Vector3[] _positions = [];
    private Vector2[] _uvs = [];
    private Vector4[] _colors = [];
    private Vector3[] _normals = [];
    private float[] _progress = [];
    private int[] _indices = [];
    private int _currentTriangle;

    public int CurrentVertex { get; private set; }

    /// <summary>The builders in submission order, which is also the order of their vertices.</summary>
    public IReadOnlyList<IBuildMeshComponent> Builders => _meshBuilders;

    /// <summary>How far along its strip each vertex lies, from 0 to 1. Filled by <see cref="GetMesh"/>.</summary>
    public IReadOnlyList<float> Progress => _progress;

    public void Submit(IBuildMeshComponent builder) => _meshBuilders.Add(builder);

    /// <summary>
    /// The submitted builders are kept, so a further call builds them again together with those
    /// added since. It allocates new arrays, which leaves the data of an earlier mesh untouched.
    /// </summary>
    public Mesh GetMesh(string meshName)
    {
        var vertices = _meshBuilders.Sum(static builder => builder.GetVertexCount().Vertices);
        _positions = new Vector3[vertices];
        _uvs = new Vector2[vertices];
        _colors = new Vector4[vertices];
        _normals = new Vector3[vertices];
        _progress = new float[vertices];
        _indices = new int[3 * _meshBuilders.Sum(static builder => builder.GetVertexCount().Triangles)];
        // Both counters are reset before the builders run, because the space checks and index
        // bases depend on them.
        CurrentVertex = 0;
        _currentTriangle = 0;
        foreach (var builder in _meshBuilders) builder.GenerateGeometry(this);

        return new Mesh
        {
            Name = meshName,
            Positions = _positions,
            Uv0 = _uvs,
            Colors = _colors,
            Normals = _normals,
            Parts = [_indices],
            Bounds = Bounds.Around(Vector3.Zero, new Vector3(boundsDistance, BoundsHeight, boundsDistance)),
        };
    }

    public bool CanHandleVertices(int count) => _positions.Length >= CurrentVertex + count;

    public bool CanHandleTriangles(int count) => _indices.Length / 3 >= _currentTriangle + count;

    public bool CanHandleVerticesAndTriangles(int vertices, int triangles) => CanHandleVertices(vertices) && CanHandleTriangles(triangles);

    public bool AddVertex(Vector3 position) => AddVertex(position, new Vector2(0.5f));

    public bool AddVertex(Vector3 position, Vector2 uv) => AddVertex(position, uv, Vector4.One);

    public bool AddVertex(Vector3 position, Vector2 uv, Vector4 color, float progress = NoProgress) =>
        AddVertex(position, uv, color, Vectors.Up, progress);

    /// <summary>
    /// A full buffer is logged and reported as false, and nothing is written or advanced.
    /// </summary>
    public bool AddVertex(Vector3 position, Vector2 uv, Vector4 color, Vector3 normal, float progress = NoProgress)
    {
        if (!CanHandleVertices(1))
        {
            _logger.Error("Cannot add any more vertices: Buffer full! Please allocate properly before!");
            return false;
        }

        _positions[CurrentVertex] = position;
        _uvs[CurrentVertex] = uv;
        _colors[CurrentVertex] = color;
        _normals[CurrentVertex] = normal;
        _progress[CurrentVertex] = progress;
        CurrentVertex++;
        return true;
    }

    /// <summary>
    /// The indices are not compared with CurrentVertex, which lets builders add triangles before
    /// the vertices they refer to.
    /// </summary>
    public bool AddTriangle(int a, int b, int c)
    {
        if (!CanHandleTriangles(1))
        {
            _logger.Error("Cannot add any more triangles: Buffer full! Please allocate properly before!");
            return false;
        }

        var index = 3 * _currentTriangle++;
        _indices[index] = a;
        _indices[index + 1] = b;
        _indices[index + 2] = c;
        return true;
    }

    internal bool CanHandle((int Vertices, int Triangles) count) => CanHandleVerticesAndTriangles(count.Vertices, count.Triangles);

    /// <summary>Connects the pairs of vertices that are added next.</summary>
    internal void AddStripTriangles(int segments, bool isReversed = false)
    {
        // CurrentVertex is the base, so this has to be called before the pairs are added. With
        // base 10 and one segment the triangles are (10, 11, 12) and (12, 11, 13), or reversed
        // (10, 12, 11) and (11, 12, 13), which turns their facing round.
        for (var v = CurrentVertex; v < CurrentVertex + 2 * segments; v += 2)
        {
            var second = isReversed ? v + 2 : v + 1;
            var third = isReversed ? v + 1 : v + 2;
            AddTriangle(v, second, third);
            AddTriangle(third, second, v + 3);
        }
    }
}
