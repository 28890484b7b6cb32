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

    public bool WasRefused { get; private set; }

    protected Town Town => town;

    protected Ground Ground => ground;

    protected Sites Sites => town.Sites;

    public abstract void DrawRoads();

    public virtual void Build()
    {
    }

    public virtual void Plant()
    {
    }

    /// <summary>Draws a road, varied by more and more metres while the game refuses it, as it does next to another junction.</summary>
    /// <returns>The variation that was accepted.</returns>
    protected float Draw(string type, Func<float, Vector2[]> course)
    {
        foreach (var shift in _shifts)
        {
            if (town.Builder.TryDraw(type, course(shift))) return shift;
        }

        WasRefused = true;
        return 0;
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
