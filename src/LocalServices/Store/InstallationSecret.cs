using System.Security.Cryptography;
using System.Text;

namespace Korvex.LocalServices.Store;

/// <summary>Keys that are random for each installation, kept in files that only the user can read.</summary>
internal static class InstallationSecret
{
    /// <summary>Returns the stored key of that name, or creates one of lower-case letters.</summary>
    public static string ReadOrCreate(string dataFolder, string name, int length = 33)
    {
        var path = Path.Combine(dataFolder, name + ".key");
        if (File.Exists(path) && File.ReadAllText(path) is var known && known.Length == length) return known;

        var created = RandomNumberGenerator.GetString("abcdefghijklmnopqrstuvwxyz", length);
        File.Delete(path);
        using var file = UserOnly.Append(path);
        file.Write(Encoding.ASCII.GetBytes(created));
        return created;
    }
}
