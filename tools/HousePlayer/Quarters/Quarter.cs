using System.Numerics;

namespace Korvex.HousePlayer.Quarters;

/// <summary>One motif of a street plan. It builds its own features; the town then lines its roads with houses.</summary>
internal abstract class Quarter(Town town, Ground ground)
{
    /// <summary>From a lane's centre line to the back of the houses on it.</summary>
    protected const float RowDepth = 17;

    /// <summary>The smallest plot and a small margin.</summary>
    protected const float TileStep = 4.15f;

    private static readonly float[] _shifts = [0, 2, -2, 4, -4, 7, -7, 10, -10];

    public Ground Ground => ground;

    protected Town Town => town;

    protected Sites Sites => town.Sites;

    /// <summary>False when there is no room for all of the quarter's roads. Then none is built.</summary>
    public abstract bool TryDrawRoads();

    public virtual void Build()
    {
    }

    public virtual void Plant()
    {
    }

    /// <summary>Draws a road, varied by more and more metres while the game refuses it, as it does next to another junction.</summary>
    /// <param name="type">The end of the road type's name.</param>
    /// <param name="course">The road for a variation.</param>
    /// <param name="shift">The variation that was accepted.</param>
    /// <param name="isTrial">True to test the road without building it.</param>
    protected bool TryDraw(string type, Func<float, Vector2[]> course, out float shift, bool isTrial = false)
    {
        foreach (var candidate in _shifts)
        {
            shift = candidate;
            var corners = course(shift);
            if (!town.Land.IsBesideRoad(corners) && town.Builder.TryDraw(type, corners, isTrial)) return true;
        }

        shift = 0;
        return false;
    }

    /// <summary>Draws several roads if the game accepts each of them.</summary>
    protected bool TryDrawAll(string type, params Func<float, Vector2[]>[] courses)
    {
        if (!Array.TrueForAll(courses, course => TryDraw(type, course, out _, isTrial: true))) return false;

        foreach (var course in courses) TryDraw(type, course, out _);
        return true;
    }

    /// <summary>Places small structures on a 4 m grid, one row per string, starting at the street's kerb.</summary>
    protected void Pave(params string[] rows)
    {
        for (var row = 0; row < rows.Length; row++)
        {
            for (var column = 0; column < rows[row].Length; column++)
            {
                var spot = ground.At((column - (rows[row].Length - 1) / 2f) * TileStep, town.Land.Street.HalfWidth + (row + 0.5f) * TileStep);
                if (KindOf(rows[row][column]) is { } kind) Sites.TryPlace(kind, spot);
            }
        }
    }

    private static string? KindOf(char symbol) => symbol switch
    {
        'b' => "Bench",
        'c' => "CafeTable",
        'f' => "FlowerBed",
        'l' => "StreetLamp",
        'm' => "FruitStall",
        'n' => "FlowerStall",
        'O' => "Fountain",
        'S' => "Statue",
        _ => null,
    };
}
