using Korvex.Vantor.Utilities;
using Korvex.Vantor.Utilities.DataStructures;

namespace Korvex.Utilities.Scenario.Roads;

/// <summary>
/// The ground between two neighbouring arms of a junction. Where they meet at a sharp angle, asphalt fills it for many metres.
/// </summary>
/// <param name="Edge">The outer edge of the pavement.</param>
public readonly record struct JunctionCorner(Vector3 Centre, JunctionRail Edge)
{
    private const int Pieces = 4;

    public void AddTo(List<Quadrilateral> area)
    {
        for (var i = 0; i < Pieces; i += 2)
        {
            area.Add(new Quadrilateral(
                Centre, EdgeAt(i), EdgeAt(i + 2), EdgeAt(i + 1), default, default, default, default, default, default, default, default));
        }
    }

    /// <summary>Ignores the height.</summary>
    public bool Contains(Vector3 position)
    {
        for (var i = 0; i < Pieces; i++)
        {
            var (from, to) = (EdgeAt(i), EdgeAt(i + 1));
            var side = IsLeftOf(position, Centre, from);
            if (IsLeftOf(position, from, to) == side && IsLeftOf(position, to, Centre) == side) return true;
        }

        return false;
    }

    private static bool IsLeftOf(Vector3 position, Vector3 from, Vector3 to) => Vector3.Cross(to - from, position - from).Y > 0f;

    private Vector3 EdgeAt(int piece) => Edge.PositionAt((float)piece / Pieces);
}
