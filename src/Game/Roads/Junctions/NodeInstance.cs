namespace Korvex.Utilities.Scenario.Roads;

/// <summary>Draws one junction or road end: the shared mesh of its <see cref="VisualNode"/>, bent onto its own arms.</summary>
public sealed class NodeInstance : Component
{
    public static readonly int Road0MatrixId = ShaderNames.Id("_Road1Matrix");
    public static readonly int Road1MatrixId = ShaderNames.Id("_Road2Matrix");
    public static readonly int Road2MatrixId = ShaderNames.Id("_Road3Matrix");
    public static readonly int Road3MatrixId = ShaderNames.Id("_Road4Matrix");

    private readonly DirectionAngle[] _directions = [DirectionAngle.Zero, DirectionAngle.Zero, DirectionAngle.Zero, DirectionAngle.Zero];
    private readonly ArmEnd?[] _fittedArms = new ArmEnd?[VisualNode.MaxArms];
    private readonly Matrix4x4[] _cachedMatrices = new Matrix4x4[VisualNode.MaxArms];
    private readonly PropertyBlock _block = new();
    [Authored] private bool _cacheProperties;
    private int[] _callerIndices = [];
    private VisualNode? _node;

    /// <summary>Null releases the shared mesh and hides the object.</summary>
    public VisualNode? Node
    {
        get => _node;
        set
        {
            if (value != _node) Release();
            _node = value;
            Owner.SetActive(value is not null);
            Owner.Name = $"{value?.Type.ToString() ?? "Empty"}-Node";
        }
    }

    /// <summary>The junction's centre.</summary>
    public Vector3 Position { get; set; }

    /// <summary>The four arms, in the order of the mesh.</summary>
    public IReadOnlyList<DirectionAngle> Directions
    {
        get => _directions;
        set
        {
            for (var i = 0; i < _directions.Length; i++) _directions[i] = i < value.Count ? value[i] : DirectionAngle.Zero;
            Array.Clear(_fittedArms);
        }
    }

    /// <summary>Keeps the last arm matrices and applies them again when the component is created.</summary>
    public bool CacheProperties
    {
        get => _cacheProperties;
        set => _cacheProperties = value;
    }

    private MeshRenderer Renderer => field ??= GetComponent<MeshRenderer>() ?? Owner.AddComponent<MeshRenderer>();

    /// <summary>
    /// Moves the arms onto the real ends of their strips. Anchors lie on straight lines from the centre, which a curved road
    /// has left by then.
    /// </summary>
    /// <param name="ends">In the order of the arms last given to <see cref="VisualNode.CreateNodeObject"/>; ignored when their number differs.</param>
    public void FitArms(ReadOnlySpan<ArmEnd> ends)
    {
        if (_node is null || ends.Length != _callerIndices.Length) return;
        for (var i = 0; i < Math.Min(ends.Length, _fittedArms.Length); i++) _fittedArms[i] = ends[_callerIndices[i]];
        UpdateInstance(_node.SetsRotation);
    }

    public void UpdateInstance(bool useRotation)
    {
        Span<ArmEnd> arms = stackalloc ArmEnd[VisualNode.MaxArms];
        Span<Matrix4x4> matrices = stackalloc Matrix4x4[VisualNode.MaxArms];
        for (var i = 0; i < arms.Length; i++)
        {
            arms[i] = _fittedArms[i] ?? new ArmEnd(Position + _directions[i].AsAnchor, _directions[i].Forward);
            Matrix4x4.Invert((_node?.ReferenceAngles[i] ?? default).Matrix, out var fromReference);
            var heading = MathF.Atan2(arms[i].Direction.X, arms[i].Direction.Z);
            matrices[i] = fromReference * Matrix4x4.CreateRotationY(heading) * Matrix4x4.CreateTranslation(arms[i].Position);
        }

        Renderer.Mesh = _node?.Mesh;
        Renderer.Material = _node?.Material;
        var rotation = useRotation ? Rotations.Euler(0f, Vectors.Heading(arms[0].Direction) + 180f, 0f) : Quaternion.Identity;
        Transform.SetPositionAndRotation(Position, rotation);

        Renderer.GetBlock(_block);
        if (_node is not null) NodeMaterial.SetShape(_block, _node.RoadTypes, Position, arms);
        ApplyMatrices(matrices);
        if (_cacheProperties) matrices.CopyTo(_cachedMatrices);
    }

    public void SetRoadMatrices(Matrix4x4 road0, Matrix4x4 road1, Matrix4x4 road2, Matrix4x4 road3)
    {
        Renderer.GetBlock(_block);
        ApplyMatrices([road0, road1, road2, road3]);
    }

    internal void SetArms(VisualNode.ConnectedRoadData[] roads)
    {
        Directions = Array.ConvertAll(roads, static road => road.Angle);
        _callerIndices = Array.ConvertAll(roads, static road => road.OldIndex);
    }

    protected override void OnCreated()
    {
        if (_cacheProperties) SetRoadMatrices(_cachedMatrices[0], _cachedMatrices[1], _cachedMatrices[2], _cachedMatrices[3]);
    }

    protected override void OnDestroyed() => Release();

    private void Release()
    {
        if (_node is not null) NodeInstanceRegistry.Instance.Unregister(_node, this);
    }

    private void ApplyMatrices(ReadOnlySpan<Matrix4x4> matrices)
    {
        _block.SetMatrix(Road0MatrixId, matrices[0]);
        _block.SetMatrix(Road1MatrixId, matrices[1]);
        _block.SetMatrix(Road2MatrixId, matrices[2]);
        _block.SetMatrix(Road3MatrixId, matrices[3]);
        Renderer.SetBlock(_block);
    }
}
