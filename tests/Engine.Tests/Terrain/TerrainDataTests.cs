/*
 * Writes terrain tiles to a memory stream and reads them back, to check that heights and size
 * survive and that a cut-off file fails.
 */
using System.Numerics;
using Korvex.Engine.Terrain;

namespace Korvex.Engine.Tests.Terrain;

public sealed class TerrainDataTests
{
    [Fact]
    public void A_saved_tile_round_trips()
    {
        var data = new TerrainData(new Vector3(800f, 120f, 800f));
        data.Heights[3, 200] = 60f;
        data.Heights[256, 256] = 120f;
        using var file = new MemoryStream();

        data.Write(file);
        // Writing leaves the position at the end, so reading needs a rewind.
        file.Position = 0;
        var read = TerrainData.Read(file);

        Assert.Equal(data.Size, read.Size);
        // A height in between may come back slightly rounded, but zero and the full height of 120
        // must be exact.
        Assert.Equal(60f, read.Heights[3, 200], 0.002f);
        Assert.Equal(120f, read.Heights[256, 256]);
        Assert.Equal(0f, read.Heights[4, 200]);
    }

    [Fact]
    public void A_truncated_file_is_rejected()
    {
        using var file = new MemoryStream();
        new TerrainData(new Vector3(800f, 120f, 800f)).Write(file);
        file.SetLength(file.Length / 2);
        file.Position = 0;

        // ThrowsAny also accepts derived types such as EndOfStreamException.
        Assert.ThrowsAny<IOException>(() => TerrainData.Read(file));
    }
}
