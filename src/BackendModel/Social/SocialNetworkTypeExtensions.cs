namespace Nimbral.Common.Social;

/// <summary>Formats a network type as the backend's routes spell it.</summary>
public static class SocialNetworkTypeExtensions
{
    public static string AsNumberString(this SocialNetworkType network) => network.ToString("D");
}
