namespace Korvex.ModelMaker.Meshes;

/// <summary>
/// The material type of a vertex. The number is stored in TEXCOORD_0.x and selects a branch of the town shader, which uses the same
/// numbers: never renumber. TEXCOORD_1 holds the two details listed below, or zero.
/// </summary>
public enum Surface
{
    Matte = 0,

    /// <summary>Details: distance to the water, distance to the lawn.</summary>
    Grass = 1,

    /// <summary>Foliage: mottled, translucent and two-sided.</summary>
    Foliage = 2,

    /// <summary>Details: distance to the bank, negative inside.</summary>
    Water = 3,

    /// <summary>
    /// Details: light, height within the pane. A light above 0.5 is on by day; the others are spread over 0 to 0.5,
    /// so that a falling threshold switches on one window after the other at dusk. A negative light never comes on.
    /// </summary>
    Glass = 4,

    /// <summary>Details: unused, distance to the centre of the road.</summary>
    Asphalt = 5,
    Paving = 6,
    Roof = 7,
    Wood = 8,
    Metal = 9,

    /// <summary>The backdrop under the town.</summary>
    Table = 10,

    /// <summary>Details: emission strength by day.</summary>
    Glow = 11,
    Soil = 12,

    /// <summary>Thin geometry: blades, petals, cloth. Lit as if its normal pointed up.</summary>
    Blade = 13,
}
