using System.Security.Cryptography;
using System.Text;

namespace ZRQ;

public static partial class SDK
{
    /// <summary>
    /// Encrypts stored tokens with AES-GCM under a random per-installation key, kept in a file that only the user can read.
    /// This protects a session file that is copied or shared, not one read by a program running as the same user.
    /// </summary>
    private sealed class TokenProtector(InternalContext context)
    {
        private const string Prefix = "protected:v1:";
        private const int KeySize = 32;
        private const int NonceSize = 12;
        private const int TagSize = 16;

        private string KeyPath => context.FileIO.GetPath(context.Namespace, "tokenKey");

        public static string? Protect(string? token, byte[] key)
        {
            if (string.IsNullOrEmpty(token)) return token;

            var plain = Encoding.UTF8.GetBytes(token);
            Span<byte> data = new byte[NonceSize + TagSize + plain.Length];
            RandomNumberGenerator.Fill(data[..NonceSize]);
            using var cipher = new AesGcm(key, TagSize);
            cipher.Encrypt(data[..NonceSize], plain, data[(NonceSize + TagSize)..], data.Slice(NonceSize, TagSize));
            return Prefix + Convert.ToBase64String(data);
        }

        /// <summary>Returns an unprotected value as it is, and null for a protected one that cannot be decrypted.</summary>
        public string? Unprotect(string? stored)
        {
            if (stored is null || !stored.StartsWith(Prefix, StringComparison.Ordinal)) return stored;

            context.FileIO.ReadText(KeyPath, out var keyText);
            if (ParseKey(keyText) is not { } key) return null;
            try
            {
                ReadOnlySpan<byte> data = Convert.FromBase64String(stored[Prefix.Length..]);
                if (data.Length < NonceSize + TagSize) return null;

                var plain = new byte[data.Length - NonceSize - TagSize];
                using var cipher = new AesGcm(key, TagSize);
                cipher.Decrypt(data[..NonceSize], data[(NonceSize + TagSize)..], data.Slice(NonceSize, TagSize), plain);
                return Encoding.UTF8.GetString(plain);
            }
            catch (Exception exception) when (exception is FormatException or CryptographicException)
            {
                return null;
            }
        }

        /// <summary>Returns null when the key can be neither read nor stored.</summary>
        public byte[]? GetOrCreateKey()
        {
            var status = context.FileIO.ReadText(KeyPath, out var keyText);
            if (ParseKey(keyText) is { } stored) return stored;

            // A read error may be temporary, and replacing a good key would invalidate the sessions of other contexts.
            if (!status.Success && status.ErrorCode != FileIO.DiskIOError.FileNotFound) return null;

            var key = RandomNumberGenerator.GetBytes(KeySize);
            using var content = new MemoryStream(Encoding.ASCII.GetBytes(Convert.ToBase64String(key)));
            return context.FileIO.Write(KeyPath, content).Success ? key : null;
        }

        private static byte[]? ParseKey(string? text)
        {
            var key = new byte[KeySize];
            return Convert.TryFromBase64String(text ?? "", key, out var length) && length == KeySize ? key : null;
        }
    }
}
