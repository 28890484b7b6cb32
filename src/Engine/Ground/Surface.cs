namespace Korvex.Engine;

/// <summary>What a vertex is made of. It travels as the first value of the first texture coordinates; the town's shader knows the numbers.</summary>
public enum Surface
{
    Matte = 0,
    Grass = 1,
    Leaves = 2,
    Water = 3,
    Glass = 4,
    Asphalt = 5,
    Paving = 6,
    Roof = 7,
    Wood = 8,
    Metal = 9,
    Glow = 11,
    Soil = 12,
    Blade = 13,
    Snow = 14,
}
