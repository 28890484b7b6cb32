using System.Security.Cryptography;

namespace Korvex.Engine.Devices;

/// <summary>The two random values that identify this installation, made at its first start.</summary>
public static class Installation
{
    private const int ShortestSecret = 8;

    /// <summary>Fills the login secret, whose file only the user can read, and the separate value for telemetry.</summary>
    public static void Identify(DeviceProfile device, DataFolders folders)
    {
        device.LoginSecret = ReadOrMake(folders.InPersistent("login-secret"));
        device.TelemetryId = ReadOrMake(folders.InPersistent("telemetry-id"));
    }

    private static string ReadOrMake(string path)
    {
        if (File.Exists(path))
        {
            var known = File.ReadAllText(path).Trim();
            if (known.Length >= ShortestSecret) return known;
            SafeFile.SetAside(path, "it is too short");
        }

        var made = RandomNumberGenerator.GetHexString(32, lowercase: true);
        SafeFile.Write(path, global::System.Text.Encoding.ASCII.GetBytes(made), onlyForOwner: true);
        return made;
    }
}
