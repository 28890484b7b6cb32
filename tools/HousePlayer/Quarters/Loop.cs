/*
 * Draws a squarish arch from the street and back, with a rise of 33.5 m on deep ground and 22 to
 * 24 m otherwise.
 */
namespace Korvex.HousePlayer.Quarters;

/// <summary>A lane around one block of houses.</summary>
internal sealed class Loop(Town town, Ground ground) : Quarter(town, ground)
{
    public override bool TryDrawRoads()
    {
        var rise = Ground.Depth > 48 ? 33.5f : Math.Clamp(Ground.Depth - RowDepth, 22, 24);
        return TryDraw("Lane", shift => Ground.ArchStroke(Math.Clamp(Ground.HalfWidth - 10, 22, 36) + shift, rise, 4), out _);
    }
}
