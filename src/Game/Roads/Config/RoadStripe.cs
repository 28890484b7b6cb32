namespace Korvex.Vantor.Core.Roads.Config;

/// <summary>A painted line beside the centre line.</summary>
public record struct RoadStripe(StripeType Type, float Distance);
