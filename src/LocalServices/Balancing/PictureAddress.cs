namespace Korvex.LocalServices.Balancing;

/// <summary>Builds image URLs; the database and the content store only the image's name.</summary>
internal static class PictureAddress
{
    public const string Route = "pictures/{id}";

    public static string Of(string baseAddress, string picture) => $"{baseAddress}pictures/{picture}";
}
