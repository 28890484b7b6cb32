/*
 * Builds a preview junction beneath its owner from authored road types and angles. Rebuild turns
 * them into arms, lets VisualNode lay out the junction and return an anchor for each arm, and
 * SetupRoads then places a road template at each anchor. The junction object is kept between
 * rebuilds, whereas the roads are destroyed and created again. Road types, angles, anchors and
 * road objects all share the arm index.
 */
using Korvex.Engine.Physics;
using Korvex.Utilities.Scenario.Roads;
using Korvex.Vantor.Core.Roads.Config;

/// <summary>Shows one junction with a test road on each arm, so that makers can inspect junction meshes without drawing roads.</summary>
public sealed class TestNode : Component
{
    [Authored] private int _endEdgeCount = 4;
    [Authored] private int _roadCount = 3;
    [Authored] private RoadConfig? _roadType0;
    [Authored] private RoadConfig? _roadType1;
    [Authored] private RoadConfig? _roadType2;
    [Authored] private RoadConfig? _roadType3;
    /// <summary>
    /// With GetDirectionVectorFromAngle, -π/2 gives (0, 0, 1), so the defaults point arms 0 to 3
    /// along +z, +x, -z and -x.
    /// </summary>
    [Authored] private float _angle0 = -MathF.PI * 0.5f;
    [Authored] private float _angle1;
    [Authored] private float _angle2 = MathF.PI * 0.5f;
    [Authored] private float _angle3 = MathF.PI;
    private NodeInstance? _nodeInstance;
    private SceneObject?[] _roadInstances = [];
    private Vector3[] _anchors = [];

    public static SceneObject CreateSceneObject()
    {
        var junction = new SceneObject("") { Layer = Layers.Scenery };
        junction.AddComponent<MeshRenderer>();
        junction.AddComponent<NodeInstance>();
        return junction;
    }

    /// <param name="angle">Radians from +x towards -z.</param>
    public static Vector3 GetDirectionVectorFromAngle(float angle) => new(MathF.Cos(angle), 0f, -MathF.Sin(angle));

    public RoadConfig? GetRoadType(int index) => index switch { 0 => _roadType0, 1 => _roadType1, 2 => _roadType2, 3 => _roadType3, _ => null };

    public float GetAngle(int index) => index switch { 0 => _angle0, 1 => _angle1, 2 => _angle2, 3 => _angle3, _ => 0f };

    /// <summary>Builds the junction and its roads from the current fields.</summary>
    public void Rebuild()
    {
        // The clamp keeps the index within the four authored slots: a count of 0 still builds one
        // arm, and 7 builds four.
        var arms = new (RoadConfig? Type, Vector3 Direction)[Math.Clamp(_roadCount, 1, VisualNode.MaxArms)];
        for (var i = 0; i < arms.Length; i++) arms[i] = (GetRoadType(i), GetDirectionVectorFromAngle(GetAngle(i)));

        if (IsMissing(_nodeInstance))
        {
            var junction = CreateSceneObject();
            junction.SetParent(Owner);
            _nodeInstance = junction.GetComponents<NodeInstance>()[0];
        }

        _nodeInstance.Node = null;
        (_nodeInstance, _anchors) = VisualNode.CreateNodeObject(Transform.Position, arms, _nodeInstance, _endEdgeCount);
        SetupRoads();
    }

    public void SetupRoads()
    {
        // Must precede the new array, which would otherwise drop the only references to the old
        // roads.
        DestroyRoads();
        _roadInstances = new SceneObject?[_anchors.Length];
        for (var i = 0; i < _anchors.Length; i++)
        {
            // An arm without a type or template keeps a null slot, which DestroyRoads skips.
            if (GetRoadType(i)?.TestTemplate is not { } template) continue;
            // Angles count from +x, but the arm on +z needs yaw 0, hence the quarter turn: -90
            // degrees becomes 0, and 0 becomes 90.
            var rotation = Rotations.Euler(0f, float.RadiansToDegrees(GetAngle(i)) + 90f, 0f);
            _roadInstances[i] = Templates.Instantiate(template, Transform.Position + _anchors[i], rotation, Owner);
        }
    }

    public void DestroyRoads()
    {
        foreach (var road in _roadInstances)
        {
            if (IsMissing(road)) continue;
            road.SetActive(false);
            Destroy(road);
        }

        // Emptying the array lets this run again without touching destroyed roads.
        _roadInstances = [];
    }

    protected override void OnStarted() => Rebuild();

    protected override void OnValuesAnimated() => Rebuild();

    protected override void OnDestroyed()
    {
        DestroyRoads();
        Destroy(_nodeInstance?.Owner);
    }
}
