using System.Security.Cryptography;
using System.Text;

namespace Korvex.Vantor.Global.User.Data;

/// <summary>
/// The credentials for logging in again. Either value is useless without the other, so they are stored together.
/// </summary>
public sealed record StoredLogin(string UserId, string Name, string Secret)
{
    /// <summary>Keeps the secret out of logs.</summary>
    public override string ToString() => UserId;
}

/// <summary>
/// Keeps the login for one backend in two checksummed files that only the user can read. The preferences and the
/// installation's secret can be lost or damaged, and so can one of the two files, without costing the account.
/// </summary>
public sealed class LoginStore(string backendTag)
{
    private readonly string _path = Machine.Folders.InPersistent($"login-{backendTag}");

    private string[] Copies => [_path, _path + ".copy"];

    /// <summary>Null when there is no intact copy. Damaged copies are set aside.</summary>
    public StoredLogin? Load() => Copies.Select(Read).ToList().Find(static login => login is not null);

    /// <summary>Writes the copies that differ. A failure is logged: the player can go on, and the next login tries again.</summary>
    public void Save(StoredLogin login)
    {
        try
        {
            foreach (var path in Copies.Where(path => Read(path) != login)) Write(path, login);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Error($"The login cannot be saved: {exception.Message}");
        }
    }

    /// <summary>Renames the files of a login that the backend rejects, so that the next start creates a guest.</summary>
    public void SetAside(StoredLogin refused)
    {
        Write($"{_path}.refused-{DateTime.UtcNow:yyyyMMdd-HHmmss-fff}", refused);
        Delete();
    }

    public void Delete()
    {
        foreach (var path in Copies) File.Delete(path);
    }

    private static void Write(string path, StoredLogin login)
    {
        var fields = string.Join('\n', Uri.EscapeDataString(login.UserId), Uri.EscapeDataString(login.Name), Uri.EscapeDataString(login.Secret));
        SafeFile.Write(path, Encoding.ASCII.GetBytes($"{fields}\n{Checksum(fields)}"), onlyForOwner: true, durable: true);
    }

    private static StoredLogin? Read(string path)
    {
        if (!File.Exists(path)) return null;
        if (File.ReadAllText(path).Split('\n') is [var id, var name, var secret, var checksum] && checksum == Checksum($"{id}\n{name}\n{secret}"))
            return new StoredLogin(Uri.UnescapeDataString(id), Uri.UnescapeDataString(name), Uri.UnescapeDataString(secret));

        SafeFile.SetAside(path, "its checksum does not match");
        return null;
    }

    private static string Checksum(string text) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text)));
}
