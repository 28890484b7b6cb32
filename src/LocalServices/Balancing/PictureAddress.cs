namespace Korvex.LocalServices.Balancing;

/// <summary>Where a picture is served; the state and the content keep only its name.</summary>
internal static class PictureAddress
{
    public const string Route = "pictures/{id}";

    public static string Of(string baseAddress, string picture) => $"{baseAddress}pictures/{picture}";
}
