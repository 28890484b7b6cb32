namespace Nimbral.Common.Balancing.Model;

/// <summary>The item categories that the game knows. The mixed case is part of the values.</summary>
public static class BalancingCategory
{
    public const string CURRENCY = "currency";
    public const string STRUCTURE = "Structure";
    public const string BRUSH = "brush";
    public const string TICKET = "Ticket";
    public const string CHALLENGE = "challenge";
}
