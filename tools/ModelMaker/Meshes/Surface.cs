namespace Korvex.ModelMaker.Meshes;

/// <summary>
/// What a painted vertex is made of. The number travels as the first value of TEXCOORD_0 and picks the branch of the
/// town's shader, which uses the same numbers: never renumber. TEXCOORD_1 carries the two details named below,
/// zero where nothing is named.
/// </summary>
public enum Surface
{
    Matte = 0,

    /// <summary>Details: distance to the water, distance to the lawn.</summary>
    Grass = 1,

    /// <summary>Leaves in the mass: mottled, lit through, seen from both sides.</summary>
    Foliage = 2,

    /// <summary>Details: distance to the bank, negative inside.</summary>
    Water = 3,

    /// <summary>
    /// Details: light, height within the pane. A light above 0.5 is on by day; the others are spread over 0 to 0.5,
    /// so that a falling threshold switches on one window after the other at dusk.
    /// </summary>
    Glass = 4,

    /// <summary>Details: nothing, distance to the middle of the road.</summary>
    Asphalt = 5,
    Paving = 6,
    Roof = 7,
    Wood = 8,
    Metal = 9,

    /// <summary>The backdrop on which the town stands.</summary>
    Table = 10,

    /// <summary>Details: share of its own light by day.</summary>
    Glow = 11,
    Soil = 12,

    /// <summary>Thin things that stand in the grass or the wind: blades, petals, cloth. Lit as if they looked up.</summary>
    Blade = 13,
    Snow = 14,
}
