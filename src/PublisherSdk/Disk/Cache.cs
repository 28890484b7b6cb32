namespace ZRQ;

public static partial class SDK
{
    /// <summary>The session and login state of a context. Changes are made under <see cref="InternalContext.CacheLock"/>.</summary>
    public sealed class Cache
    {
        public Cache(InternalContext internalContext)
        {
            Session = new SessionData(internalContext);
            Session.LoadCacheFromDisk();
        }

        public SessionData Session { get; }
        public PlayerData Player { get; } = new();

        /// <summary>The current session. Only its tokens are stored, encrypted, and only when asked.</summary>
        public sealed class SessionData(InternalContext context)
        {
            private readonly TokenProtector _protector = new(context);

            public string? SessionToken { get; private set; }
            public string? RefreshToken { get; private set; }
            public TrustLevel.Level TrustLevel { get; private set; } = SDK.TrustLevel.Level.Undefined;
            public string? Namespace { get; private set; }

            /// <summary>A missing or unreadable file changes nothing.</summary>
            public void LoadCacheFromDisk()
            {
                lock (InternalContext.CacheLock)
                {
                    context.FileIO.ReadJSON(FileIO.FilePath.SessionData, out _sessionData? stored);
                    if (stored is null) return;
                    SessionToken = _protector.Unprotect(stored.SessionToken);
                    RefreshToken = _protector.Unprotect(stored.RefreshToken);
                }
            }

            /// <summary>A null refresh token keeps the previous one.</summary>
            public void SetSession(string? sessionToken, string? refreshToken, TrustLevel.Level trustLevel, string? sessionNamespace)
            {
                lock (InternalContext.CacheLock)
                {
                    SessionToken = sessionToken;
                    RefreshToken = refreshToken ?? RefreshToken;
                    TrustLevel = trustLevel;
                    Namespace = sessionNamespace;
                }
            }

            public void ClearSession()
            {
                lock (InternalContext.CacheLock)
                {
                    SessionToken = null;
                    RefreshToken = null;
                    TrustLevel = SDK.TrustLevel.Level.Undefined;
                    Namespace = null;
                }
            }

            /// <summary>Writes the tokens, or deletes the file when there are none.</summary>
            public void SaveCacheToDisk()
            {
                lock (InternalContext.CacheLock)
                {
                    var isEmpty = string.IsNullOrEmpty(SessionToken) && string.IsNullOrEmpty(RefreshToken);
                    var saved = isEmpty ? context.FileIO.Delete(FileIO.FilePath.SessionData).Success : WriteTokens();
                    if (!saved) context.Log("Saving SessionData from Cache to Disk failed", LogLevel.L2_Warning);
                }
            }

            private bool WriteTokens()
            {
                if (_protector.GetOrCreateKey() is not { } key) return false;
                var stored = new _sessionData
                {
                    SessionToken = TokenProtector.Protect(SessionToken, key),
                    RefreshToken = TokenProtector.Protect(RefreshToken, key),
                };
                return context.FileIO.WriteJSON(FileIO.FilePath.SessionData, stored).Success;
            }
        }

        /// <summary>Who is logged in during this run.</summary>
        public sealed class PlayerData
        {
            public string? UserId { get; private set; }
            public bool LoggedIn { get; private set; }

            public void SetLoggedIn(string userId)
            {
                lock (InternalContext.CacheLock)
                {
                    UserId = userId;
                    LoggedIn = true;
                }
            }

            /// <summary>Only a hard clear forgets the user id.</summary>
            public void SetLoggedOut(bool hardClear)
            {
                lock (InternalContext.CacheLock)
                {
                    LoggedIn = false;
                    if (hardClear) UserId = null;
                }
            }
        }

        private sealed class _sessionData
        {
            public string? SessionToken;
            public string? RefreshToken;
        }
    }
}
