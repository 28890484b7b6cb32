using System.Numerics;

/// <summary>A sample point of a <see cref="VoxelGrid"/>, with the outline's crossings on the edges to its +x and +y neighbours.</summary>
public sealed class Voxel
{
    public const float NoCrossing = float.MinValue;

    /// <summary>True when filled.</summary>
    public bool state;

    public Vector2 position;
    public float xEdge = NoCrossing;
    public float yEdge = NoCrossing;

    /// <summary>Points out of the filled region.</summary>
    public Vector2 xNormal, yNormal;

    public Voxel()
    {
    }

    public Voxel(int x, int y, float size) => position = new Vector2(x + 0.5f, y + 0.5f) * size;

    public Vector2 XEdgePoint => position with { X = xEdge };

    public Vector2 YEdgePoint => position with { Y = yEdge };

    /// <summary>Becomes a copy of a neighbouring chunk's voxel, shifted into this chunk's coordinates.</summary>
    public void BecomeDummyOf(Voxel voxel, Vector2 offset)
    {
        state = voxel.state;
        position = voxel.position + offset;
        xEdge = voxel.xEdge + offset.X;
        yEdge = voxel.yEdge + offset.Y;
        xNormal = voxel.xNormal;
        yNormal = voxel.yNormal;
    }

    /// <summary>Also forgets the crossings: a later stroke would otherwise take them for part of its outline.</summary>
    public void Clear()
    {
        state = false;
        xEdge = yEdge = NoCrossing;
    }
}
