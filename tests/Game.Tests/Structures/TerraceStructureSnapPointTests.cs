/*
 * Checks that a terrace snap point is scaled by the structure's size, rotated, and then moved to
 * its position.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Vantor.Core.Structures.Config;

namespace Korvex.Vantor.Tests.Structures;

public sealed class TerraceStructureSnapPointTests
{
    [Fact]
    public void The_point_rotates_with_its_structure()
    {
        var point = new TerraceStructureSnapPoint(-1, 1.5f, Vector3.UnitX, Vector3.UnitZ);
        var quarterTurn = Rotations.Euler(new(0, 90, 0)); // rotates +x to -z

        // Unrotated, the offset is -1 * 8 in x and 1.5 * 8 in z; the turn makes it (12, 0, 8).
        var place = point.GetAbsolutePosition(new(100, 0, 50), quarterTurn, 8);

        Assert.True(Vector3.Distance(new(112, 0, 58), place) < 0.001f, place.ToString());
    }
}
