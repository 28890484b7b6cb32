namespace Korvex.Vantor.Core.Scenario.Data;

/// <summary>The stored form of one outline on the map: the corners in order, the last joined to the first.</summary>
public sealed class Polygon
{
    private List<Vector3> _vertices = [];

    public Polygon()
    {
    }

    public Polygon(params Vector3[] vertices) => _vertices = [.. vertices];

    public List<Vector3> Vertices => _vertices;
}
