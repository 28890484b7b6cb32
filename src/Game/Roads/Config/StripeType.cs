namespace Korvex.Vantor.Core.Roads.Config;

/// <summary>How a line is painted.</summary>
public enum StripeType
{
    Solid = 0,
    Dashed = 1,
}

/// <summary>What runs along the centre line of a road.</summary>
public enum CenterStripeType
{
    None = 0,
    BrightGrass = 1,
    DarkGrass = 2,
    Stripe = 3,
}

/// <summary>
/// What lies between the asphalt and the sidewalk. Note that the order differs from <see cref="CenterStripeType"/>.
/// </summary>
public enum SideStripeType
{
    None = 0,
    DarkGrass = 1,
    BrightGrass = 2,
}
