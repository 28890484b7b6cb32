namespace ZRQ;

public static partial class SDK
{
    /// <summary>Proof of identity for a request. These are classes, not records, so that ToString never prints a secret.</summary>
    public abstract class Credential
    {
        /// <summary>The login of a full account. Only a hash of the password is sent.</summary>
        public sealed class EmailAndPassword(string? email, string? password) : Credential
        {
            public string? Email { get; set; } = email;
            public string? Password { get; set; } = password;
        }

        /// <summary>Renews a session. An empty token selects the cached one.</summary>
        public sealed class RefreshToken(string? refresh = null) : Credential
        {
            public string? Refresh { get; set; } = refresh;
        }

        /// <summary>Identifies an open session. An empty token selects the cached one.</summary>
        public sealed class SessionToken(string? session = null) : Credential
        {
            public string? Session { get; set; } = session;
        }

        /// <summary>Identifies a device account. Unless both values are set, the configured credential or this device is used.</summary>
        public sealed class Shadow(string? deviceId = null, string? idType = null) : Credential
        {
            public string? DeviceId { get; set; } = deviceId;
            public string? IdType { get; set; } = idType;
        }

        /// <summary>The credential of a console account. The game must obtain the tokens itself.</summary>
        public abstract class ThirdParty : Credential
        {
            /// <summary>A PSN authorization code.</summary>
            public sealed class PSN(string? authCode = null, int issuerId = 0) : ThirdParty
            {
                public string? AuthCode { get; set; } = authCode;
                public int IssuerId { get; set; } = issuerId;
            }

            /// <summary>An Xbox Live token with its signature.</summary>
            public sealed class XboxLive(string? token = null, string? signature = null) : ThirdParty
            {
                public string? Token { get; set; } = token;
                public string? Signature { get; set; } = signature;
            }

            /// <summary>A Nintendo account token.</summary>
            public sealed class NintendoAccount(string? token = null) : ThirdParty
            {
                public string? Token { get; set; } = token;
            }
        }
    }

    /// <summary>Converts between a session's trust level and the platform's name for it.</summary>
    public static class TrustLevel
    {
        private static readonly Dictionary<Level, string> _names = new()
        {
            [Level.Shadow] = "Shadow",
            [Level.Refresh] = "LimitedWrite",
            [Level.ThirdParty] = "ThirdParty",
            [Level.Full] = "Maximum",
        };

        /// <summary>How much a session may do, which depends on how it was opened.</summary>
        public enum Level { Undefined = -1, Shadow = 1, Refresh = 3, ThirdParty = 5, Full = 9 }

        public static Level GetTrustLevel(string? name) => _names.Keys.FirstOrDefault(level => _names[level] == name, Level.Undefined);

        public static string GetTrustLevel(Level level) => _names.GetValueOrDefault(level, "Undefined");
    }
}
