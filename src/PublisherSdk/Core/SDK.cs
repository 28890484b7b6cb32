using System.Globalization;

namespace ZRQ;

/// <summary>The client library of the publisher's online platform. A game starts with <see cref="Context.Create"/>.</summary>
public static partial class SDK
{
    public const string Version = "0.8.0";

    /// <summary>The default and minimum size of a transfer buffer, in bytes.</summary>
    public const int minRecommendedChunkSize = 32768;

    /// <summary>The kind of device that the game runs on.</summary>
    public enum Platform
    {
        Windows = 0, Linux = 1, MacOS = 2, iPhoneOS_Handheld = 3, iPhoneOS_Tablet = 4, Android_Handheld = 5,
        Android_Tablet = 6, Others_Handheld = 7, Others_Tablet = 8, Playstation = 9, Xbox = 10, Switch = 11,
    }

    /// <summary>Returns the platform's name on the wire, or an empty string for an unknown value.</summary>
    public static string GetPlatform(Platform platform) => platform switch
    {
        Platform.Windows => "windows",
        Platform.Linux => "linux",
        Platform.MacOS => "osx",
        Platform.iPhoneOS_Handheld => "ios_handheld",
        Platform.iPhoneOS_Tablet => "ios_tablet",
        Platform.Android_Handheld => "android_handheld",
        Platform.Android_Tablet => "android_tablet",
        Platform.Others_Handheld => "others_handheld",
        Platform.Others_Tablet => "others_tablet",
        Platform.Playstation => "ps",
        Platform.Xbox => "xbox",
        Platform.Switch => "switch",
        _ => "",
    };

    /// <summary>Returns a random id of 32 upper-case hexadecimal digits.</summary>
    public static string GenerateUUId() => Convert.ToHexString(Guid.NewGuid().ToByteArray());

    /// <summary>Returns a random id of <paramref name="size"/> upper-case hexadecimal digits.</summary>
    public static string GenerateLogId(int size) =>
        Random.Shared.Next().ToString("X", CultureInfo.InvariantCulture).PadLeft(size, '0')[^size..];

    /// <summary>Lets a task run unawaited. Its exception is observed, so it is never reported as unhandled.</summary>
    public static void Forget(Task task) => task.ContinueWith(
        static failed => _ = failed.Exception,
        CancellationToken.None,
        TaskContinuationOptions.OnlyOnFaulted | TaskContinuationOptions.ExecuteSynchronously,
        TaskScheduler.Default);

    /// <summary>Reads a flag that the platform sends as a string.</summary>
    public static bool ParseBool(string? input) => input is "true" or "1";

    /// <summary>Finds an enum member by name. Unlike Enum.TryParse it accepts no numbers and no comma-separated lists.</summary>
    private static Enum? FindMember(Type enumType, string? name, StringComparison comparison)
    {
        var match = Array.Find(Enum.GetNames(enumType), member => member.Equals(name, comparison));
        return match is null ? null : (Enum)Enum.Parse(enumType, match);
    }
}
