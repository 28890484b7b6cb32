namespace Nimbral.Common.Balancing.Model;

/// <summary>The known item categories. The inconsistent casing is part of the stored values.</summary>
public static class BalancingCategory
{
    public const string CURRENCY = "currency";
    public const string STRUCTURE = "Structure";
    public const string BRUSH = "brush";
    public const string TICKET = "Ticket";
    public const string CHALLENGE = "challenge";
}
