using System.Buffers.Binary;
using System.IO.Compression;
using System.Numerics;
using Korvex.Engine.Graphics;
using Korvex.Engine.Physics;

namespace Korvex.Engine.Terrain;

/// <summary>
/// The heights of one terrain tile: an authored coarse grid, part of which a finer grid may replace. Coordinates are relative to
/// the tile's corner with the smallest x and z.
/// </summary>
public sealed class TerrainData : EngineObject
{
    /// <summary>Height samples along each side. Adjacent tiles duplicate those on their shared edge.</summary>
    public const int Resolution = 257;

    public const int Cells = Resolution - 1;

    private TerrainTextures? _textures;

    /// <param name="size">The side length in x and z; y is the height that the largest stored value represents.</param>
    public TerrainData(Vector3 size)
    {
        if (size.X != size.Z || size.X <= 0f)
            throw new ArgumentException($"A terrain tile must be square, not {size.X} by {size.Z}.", nameof(size));

        Size = size;
        Heights = new HeightGrid(Vector2.Zero, size.X / Cells, Cells, Cells);
    }

    /// <summary>Raised by <see cref="MarkChanged"/>.</summary>
    public event Action? Changed;

    public Vector3 Size { get; }

    /// <summary>The authored heights. After writing into them call <see cref="MarkChanged"/>.</summary>
    public HeightGrid Heights { get; }

    public TerrainTextures Textures => _textures ??= new TerrainTextures(this);

    /// <summary>The finer grid; null if there is none.</summary>
    public HeightGrid? Detail { get; private set; }

    /// <summary>The coarse cells that the finer grid replaces.</summary>
    public CellRange DetailedCells { get; private set; }

    public Bounds Bounds => new(
        new Vector3(0f, MathF.Min(Heights.Lowest, Detail?.Lowest ?? float.MaxValue), 0f),
        new Vector3(Size.X, MathF.Max(Heights.Highest, Detail?.Highest ?? float.MinValue), Size.Z));

    /// <summary>Deserializes the format of <see cref="Write"/>.</summary>
    public static TerrainData Read(Stream stream)
    {
        Span<byte> size = stackalloc byte[12];
        stream.ReadExactly(size);
        var data = new TerrainData(new Vector3(
            BinaryPrimitives.ReadSingleLittleEndian(size),
            BinaryPrimitives.ReadSingleLittleEndian(size[4..]),
            BinaryPrimitives.ReadSingleLittleEndian(size[8..])));

        using var packed = new DeflateStream(stream, CompressionMode.Decompress, leaveOpen: true);
        var row = new byte[Resolution * sizeof(ushort)];
        for (var z = 0; z < Resolution; z++)
        {
            packed.ReadExactly(row);
            for (var x = 0; x < Resolution; x++)
            {
                var stored = BinaryPrimitives.ReadUInt16LittleEndian(row.AsSpan(x * sizeof(ushort)));
                data.Heights[x, z] = stored * data.Size.Y / ushort.MaxValue;
            }
        }

        return data;
    }

    /// <summary>Writes the size, then the deflated authored heights as 16-bit fractions of its y.</summary>
    public void Write(Stream stream)
    {
        Span<byte> size = stackalloc byte[12];
        BinaryPrimitives.WriteSingleLittleEndian(size, Size.X);
        BinaryPrimitives.WriteSingleLittleEndian(size[4..], Size.Y);
        BinaryPrimitives.WriteSingleLittleEndian(size[8..], Size.Z);
        stream.Write(size);

        using var packed = new DeflateStream(stream, CompressionLevel.SmallestSize, leaveOpen: true);
        var row = new byte[Resolution * sizeof(ushort)];
        for (var z = 0; z < Resolution; z++)
        {
            for (var x = 0; x < Resolution; x++)
            {
                var fraction = Floats.Clamp01(Heights[x, z] / Size.Y);
                BinaryPrimitives.WriteUInt16LittleEndian(
                    row.AsSpan(x * sizeof(ushort)), (ushort)MathF.Round(fraction * ushort.MaxValue));
            }

            packed.Write(row);
        }
    }

    public float HeightAt(float x, float z) => GridAt(x, z).HeightAt(x, z);

    /// <summary>Replaces some cells with a finer grid. Its rim must match the surrounding heights.</summary>
    public void SetDetail(CellRange cells, HeightGrid? detail)
    {
        DetailedCells = detail == null ? CellRange.None : cells;
        Detail = detail;
        MarkChanged();
    }

    /// <summary>Notifies colliders and meshes that the heights have changed.</summary>
    public void MarkChanged()
    {
        _textures?.MarkOutdated();
        Changed?.Invoke();
    }

    /// <inheritdoc cref="HeightGrid.Cast"/>
    internal bool Cast(Vector3 tile, Vector3 origin, Vector3 direction, float limit, out Contact contact)
    {
        var hits = Heights.Cast(tile, origin, direction, limit, DetailedCells, out contact);
        if (Detail == null || !Detail.Cast(tile, origin, direction, hits ? contact.Fraction : limit, CellRange.None, out var finer))
            return hits;

        contact = finer;
        return true;
    }

    internal bool Intersects(in MovingShape shape, Vector3 offset, out Contact contact)
    {
        contact = default;
        var isHit = Heights.Intersects(shape, offset, DetailedCells, ref contact);
        var finer = default(Contact);
        if (Detail == null || !Detail.Intersects(shape, offset, CellRange.None, ref finer)
            || (isHit && contact.Fraction <= finer.Fraction))
            return isHit;

        contact = finer;
        return true;
    }

    protected override void OnReleased() => _textures?.Release();

    private HeightGrid GridAt(float x, float z)
    {
        if (Detail == null) return Heights;
        var area = Detail.Area;
        return x >= area.XMin && x <= area.XMax && z >= area.YMin && z <= area.YMax ? Detail : Heights;
    }
}
