namespace Nimbral.Common;

/// <summary>Names that client and backend share.</summary>
public static class NimbralConstants
{
    public static class HeaderConstants
    {
        public const string Sessiontoken = "SessionToken";
        public const string UserId = "UserId";
        public const string InventoryVersion = "InventoryVersion";
        public const string BalancingVersion = "BalancingVersion";
    }

    public static class RequestContextKeys
    {
        public const string InventoryVersion = "InventoryVersion";
        public const string BalancingVersion = "BalancingVersion";
        public const string BalancingData = "BalancingData";
    }
}
