using System.Numerics;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Tests.Graphics;

public sealed class MeshSimplifierTests
{
    private const int Side = 10;

    [Theory]
    [InlineData(0.02f, false)]
    [InlineData(2f, true)]
    public void A_sheet_keeps_its_outline_and_only_bumps_above_the_tolerance(float bump, bool isKept)
    {
        var positions = new Vector3[(Side + 1) * (Side + 1)];
        for (var i = 0; i < positions.Length; i++) positions[i] = new Vector3(i % (Side + 1), 0, i / (Side + 1));
        positions[positions.Length / 2].Y = bump;
        var triangles = new List<int>();
        for (var cell = 0; cell < Side * Side; cell++)
        {
            var a = cell + cell / Side;
            triangles.AddRange([a, a + Side + 1, a + 1, a + 1, a + Side + 1, a + Side + 2]);
        }

        var (moved, parts) = new MeshSimplifier(positions, [[.. triangles]]).Simplify(0.1f);

        var areas = parts[0].Chunk(3).Select(t => Vector3.Cross(moved[t[1]] - moved[t[0]], moved[t[2]] - moved[t[0]]).Y / 2).ToArray();
        Assert.InRange(areas.Length, 2, isKept ? 50 : 4);
        Assert.All(areas, static area => Assert.True(area >= 0));
        Assert.Equal(Side * Side, areas.Sum(), 0.01f);
        Assert.Equal(isKept, parts[0].Any(vertex => moved[vertex].Y > 0));
    }
}
