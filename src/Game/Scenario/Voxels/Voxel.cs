/// <summary>A sample point of a <see cref="VoxelGrid"/>, with the outline's crossings on the edges to its +x and +y neighbours.</summary>
public sealed class Voxel
{
    public const float NoCrossing = float.MinValue;

    /// <summary>The centre on the ground plane.</summary>
    public Vector3 m_voxelPos;

    /// <summary>True when filled.</summary>
    public bool state;

    public Vector2 position;
    public float xEdge = NoCrossing;
    public float yEdge = NoCrossing;

    /// <summary>Points out of the filled region.</summary>
    public Vector2 xNormal, yNormal;

    /// <summary>Free for callers to tag a voxel; dummy copies carry it over.</summary>
    public (int X, int Y) DataLocalCoordinates;

    public Voxel()
    {
    }

    public Voxel(int x, int y, float size, Vector3 voxelPos)
    {
        m_voxelPos = voxelPos;
        position = new Vector2(x + 0.5f, y + 0.5f) * size;
    }

    public Vector2 XEdgePoint => position with { X = xEdge };

    public Vector2 YEdgePoint => position with { Y = yEdge };

    public bool GetState() => state;

    /// <summary>Copies a voxel of the chunk to the right. The offset is the chunk size.</summary>
    public void BecomeXDummyOf(Voxel voxel, float offset)
    {
        BecomeDummyOf(voxel, new Vector2(offset, 0));
        yNormal = voxel.yNormal;
    }

    /// <summary>Copies a voxel of the chunk above.</summary>
    public void BecomeYDummyOf(Voxel voxel, float offset)
    {
        BecomeDummyOf(voxel, new Vector2(0, offset));
        xNormal = voxel.xNormal;
    }

    /// <summary>Copies a voxel of the chunk above and to the right.</summary>
    public void BecomeXYDummyOf(Voxel voxel, float offset) => BecomeDummyOf(voxel, new Vector2(offset));

    /// <summary>Also clears the crossings: a later stroke would otherwise mistake them for part of its outline.</summary>
    public void Clear()
    {
        state = false;
        xEdge = yEdge = NoCrossing;
    }

    private void BecomeDummyOf(Voxel voxel, Vector2 offset)
    {
        DataLocalCoordinates = voxel.DataLocalCoordinates;
        state = voxel.state;
        position = voxel.position + offset;
        xEdge = voxel.xEdge + offset.X;
        yEdge = voxel.yEdge + offset.Y;
    }
}
