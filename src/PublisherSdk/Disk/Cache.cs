namespace ZRQ;

public static partial class SDK
{
    /// <summary>The state that a context keeps between calls and between runs. Changes are made under <see cref="InternalContext.CacheLock"/>.</summary>
    public sealed partial class Cache
    {
        public Cache(InternalContext internalContext)
        {
            Session = new SessionData(internalContext);
            Session.LoadCacheFromDisk();
            Player = new PlayerData(internalContext);
            Player.LoadCacheFromDisk();
            Machine = MachineData.GetShared(internalContext);
            Achievements = new AchievementsData(internalContext);
            Achievements.LoadCacheFromDisk();
            Mods = new ModsData(internalContext);
            Mods.LoadCacheFromDisk();
        }

        public SessionData Session { get; }
        public PlayerData Player { get; }
        public MachineData Machine { get; }
        public AchievementsData Achievements { get; }
        public ModsData Mods { get; }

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

        /// <summary>Who is logged in during this run and what they still have to view. Only the prompt state is stored.</summary>
        public sealed class PlayerData(InternalContext context)
        {
            public string? UserId { get; private set; }
            public bool LoggedIn { get; private set; }
            public List<Legal.Result.Document> UnviewedDocuments { get; private set; } = [];
            public ThirdParty.AutoLoginPromptState ThirdPartyAutoLoginPromptState { get; private set; }

            public void LoadCacheFromDisk()
            {
                lock (InternalContext.CacheLock)
                {
                    context.FileIO.ReadJSON(FileIO.FilePath.PlayerData, out _playerData? stored);
                    ThirdPartyAutoLoginPromptState = ThirdParty.GetAutoLoginPromptState(stored?.ThirdPartyAutoLoginPromptState);
                }
            }

            public void SetLoggedIn(string userId)
            {
                lock (InternalContext.CacheLock)
                {
                    UserId = userId;
                    LoggedIn = true;
                    UnviewedDocuments = [];
                }
            }

            /// <summary>Only a hard clear forgets the user id and the prompt state.</summary>
            public void SetLoggedOut(bool hardClear)
            {
                lock (InternalContext.CacheLock)
                {
                    LoggedIn = false;
                    UnviewedDocuments = [];
                    if (!hardClear) return;
                    UserId = null;
                    ThirdPartyAutoLoginPromptState = ThirdParty.AutoLoginPromptState.PromptNotShown;
                }
            }

            /// <summary>The cache keeps and changes this list, so pass a copy.</summary>
            public void SetUnviewedDocuments(List<Legal.Result.Document> docs)
            {
                lock (InternalContext.CacheLock) UnviewedDocuments = docs;
            }

            /// <summary>Despite the name, returns true only when this call removed the last pending document.</summary>
            public bool RemoveDocumentAndCheckIfAnyLeft(string? title, Legal.DocumentType type)
            {
                lock (InternalContext.CacheLock)
                    return UnviewedDocuments.RemoveAll(document => document.Title == title && document.Type == type) > 0 && UnviewedDocuments.Count == 0;
            }

            public void SetThirdPartyAutoLoginPromptState(ThirdParty.AutoLoginPromptState promptState)
            {
                lock (InternalContext.CacheLock) ThirdPartyAutoLoginPromptState = promptState;
            }

            public void SaveCacheToDisk()
            {
                lock (InternalContext.CacheLock)
                    context.FileIO.WriteJSON(FileIO.FilePath.PlayerData, new _playerData(ThirdParty.GetAutoLoginPromptState(ThirdPartyAutoLoginPromptState)));
            }
        }

        /// <summary>The titles of the legal documents that any player has viewed on this device.</summary>
        public sealed class MachineData(InternalContext context)
        {
            private static readonly Dictionary<string, WeakReference<MachineData>> _byPath = [];

            public List<string> ViewedDocuments { get; private set; } = [];

            public void LoadCacheFromDisk()
            {
                lock (InternalContext.CacheLock)
                {
                    context.FileIO.ReadJSON(FileIO.FilePath.LegalCache, out _legalData? stored);
                    ViewedDocuments = stored?.Documents ?? [];
                }
            }

            public void AddViewedDocument(string title)
            {
                lock (InternalContext.CacheLock) ViewedDocuments.Add(title);
            }

            public FileIO.FileIOStatus SaveCacheToDisk()
            {
                lock (InternalContext.CacheLock) return context.FileIO.WriteJSON(FileIO.FilePath.LegalCache, new _legalData(ViewedDocuments));
            }

            /// <summary>Contexts that use the same file share one instance; otherwise they would overwrite each other's titles.</summary>
            internal static MachineData GetShared(InternalContext context)
            {
                lock (InternalContext.CacheLock)
                {
                    var path = context.FileIO.GetPath(FileIO.FilePath.LegalCache);
                    if (_byPath.TryGetValue(path, out var shared) && shared.TryGetTarget(out var machine)) return machine;

                    machine = new MachineData(context);
                    machine.LoadCacheFromDisk();
                    _byPath[path] = new WeakReference<MachineData>(machine);
                    return machine;
                }
            }
        }

        /// <summary>Whether mods were changed offline, so that the next sync has to resolve them.</summary>
        public sealed class ModsData(InternalContext context)
        {
            public bool HasLocalChanges { get; private set; }

            public void LoadCacheFromDisk()
            {
                lock (InternalContext.CacheLock)
                {
                    context.FileIO.ReadJSON(FileIO.FilePath.ModsData, out _modsData? stored);
                    if (stored is not null) HasLocalChanges = stored.HasLocalChanges;
                }
            }

            public void SetHasLocalChanges(bool hasLocalChanges)
            {
                lock (InternalContext.CacheLock) HasLocalChanges = hasLocalChanges;
            }

            /// <summary>Persists the flag by creating or deleting the file.</summary>
            public FileIO.FileIOStatus SaveCacheToDisk()
            {
                lock (InternalContext.CacheLock)
                {
                    return HasLocalChanges
                        ? context.FileIO.WriteJSON(FileIO.FilePath.ModsData, new _modsData(HasLocalChanges: true))
                        : context.FileIO.Delete(FileIO.FilePath.ModsData);
                }
            }
        }

        private sealed record _playerData(string? ThirdPartyAutoLoginPromptState);

        private sealed record _legalData(List<string>? Documents);

        private sealed record _modsData(bool HasLocalChanges);

        private sealed class _sessionData
        {
            public string? SessionToken;
            public string? RefreshToken;
        }
    }
}
