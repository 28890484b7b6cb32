namespace Nimbral.Common;

/// <summary>Names that client and backend share.</summary>
public static class NimbralConstants
{
    /// <summary>Names of the HTTP headers that the backend reads.</summary>
    public static class HeaderConstants
    {
        public const string Sessiontoken = "SessionToken";
        public const string UserId = "UserId";
        public const string InventoryVersion = "InventoryVersion";
        public const string BalancingVersion = "BalancingVersion";
    }

    /// <summary>Keys of the values that the backend attaches to a request. Not used by the game.</summary>
    public static class RequestContextKeys
    {
        public const string InventoryVersion = "InventoryVersion";
        public const string BalancingVersion = "BalancingVersion";
        public const string BalancingData = "BalancingData";
    }
}
