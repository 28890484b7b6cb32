namespace ZRQ;

public static partial class SDK
{
    /// <summary>Why an operation failed. Test for a condition by comparing it with a category or a sub-category.</summary>
    public sealed class Error
    {
        /// <summary>Derives the category from the sub-category's enum. Any other enum value gives an undefined error without details.</summary>
        public Error(Enum subCategory, string? details, string? raw) : this(raw)
        {
            if (FindCategory(subCategory.GetType().Name) is not { } category) return;
            Category = category;
            SubCategory = subCategory;
            Details = details;
        }

        /// <summary>An undefined error that only carries the response body.</summary>
        public Error(string? raw) => Raw = raw;

        /// <summary>Parses the names, ignoring case. An unknown name becomes undefined.</summary>
        public Error(string? categoryString, string? subCategoryString, string? details, string? raw) : this(raw)
        {
            Details = details;
            Category = FindCategory(categoryString) ?? BaseCategory.Undefined;
            if (typeof(Error).GetNestedType(Category.ToString()) is { } subCategories)
                SubCategory = FindMember(subCategories, subCategoryString, StringComparison.OrdinalIgnoreCase) ?? BaseCategory.Undefined;
        }

        /// <summary>The categories. Each but <see cref="Undefined"/> has a sub-category enum of the same name, found by that name.</summary>
        public enum BaseCategory
        {
            NotAuthorized = 0, NotFound = 1, BadInput = 2, BadUserInput = 3, InvalidInput = 4, DuplicateEntry = 5,
            InternalError = 6, InvalidState = 7, InvalidNetworkResponse = 8, Mods = 9, Undefined = 10,
        }

        /// <summary>The platform rejected the credentials.</summary>
        public enum NotAuthorized
        {
            ExpiredRefreshToken = 0, ExpiredSessionToken = 1, SessionTooLowTrustLevel = 2, InvalidAuthentication = 3,
            RejectedByThirdParty = 4, ForbiddenAccess = 5, AutomaticLoginFailure = 6,
        }

        /// <summary>The requested resource does not exist.</summary>
        public enum NotFound
        {
            NoAccount = 0, NoDocument = 1, NoMergeTask = 2, NoMod = 3, NoModVersion = 4, NoModLoadout = 5, NoProfile = 6,
            NoAchievement = 7, NoResource = 8,
        }

        /// <summary>The request was rejected without a more specific reason.</summary>
        public enum BadInput { BadInput = 0 }

        /// <summary>A value that the player entered was rejected.</summary>
        public enum BadUserInput { UA = 0, InvalidEmail = 1 }

        /// <summary>A parameter or header is missing or malformed.</summary>
        public enum InvalidInput { MissingParameter = 0, InvalidType = 1, InvalidLength = 2, InvalidFormat = 3, AuthMissing = 4, InvalidHeader = 5 }

        /// <summary>The request conflicts with existing data.</summary>
        public enum DuplicateEntry { AccountExists = 0, DocumentExists = 1, ShadowAlreadyMerged = 2, ComplexMerge = 3 }

        /// <summary>The platform, a third party or the local disk failed.</summary>
        public enum InternalError
        {
            ThirdPartyException = 0, DBError = 1, DiskFullError = 2, DiskPermissionError = 3, FileIOError = 4,
            RemoteLogoutFailed = 5, InternalError = 6,
        }

        /// <summary>The operation is not possible in the current state.</summary>
        public enum InvalidState { TelemetryDisabled = 0, NotLoggedIn = 1, ModDisabled = 2 }

        /// <summary>No usable response arrived.</summary>
        public enum InvalidNetworkResponse
        {
            MalformedJSON = 0, HttpRequestError = 1, NetworkSendError = 2, TaskTimeoutError = 3, UnexpectedResponseError = 4,
            NoResponseBody = 5, ModDownloadFailedError = 6,
        }

        /// <summary>A mod operation has to wait.</summary>
        public enum Mods { PromptNeeded = 0, SyncOngoing = 1, OperationsOngoing = 2 }

        public BaseCategory Category { get; } = BaseCategory.Undefined;

        /// <summary>A member of the enum named like <see cref="Category"/>, or <see cref="BaseCategory.Undefined"/>.</summary>
        public Enum SubCategory { get; } = BaseCategory.Undefined;

        public string? Details { get; } = "";

        /// <summary>The unparsed body of the error response, if there was one.</summary>
        public string? Raw { get; }

        public static bool operator ==(Error? error, BaseCategory category) => error?.Category == category;
        public static bool operator !=(Error? error, BaseCategory category) => !(error == category);
        public static bool operator ==(BaseCategory category, Error? error) => error == category;
        public static bool operator !=(BaseCategory category, Error? error) => !(error == category);
        public static bool operator ==(Error? error, Enum? subCategory) => Equals(error?.SubCategory, subCategory);
        public static bool operator !=(Error? error, Enum? subCategory) => !(error == subCategory);
        public static bool operator ==(Enum? subCategory, Error? error) => error == subCategory;
        public static bool operator !=(Enum? subCategory, Error? error) => !(error == subCategory);

        public override bool Equals(object? obj) => ReferenceEquals(this, obj);

        public override int GetHashCode() => $"{Category}{SubCategory}".GetHashCode();

        public override string ToString() => $"{Category}.{SubCategory} - {Details} - {Raw}";

        private static BaseCategory? FindCategory(string? name) =>
            FindMember(typeof(BaseCategory), name, StringComparison.OrdinalIgnoreCase) as BaseCategory?;
    }

    /// <summary>Maps errors to values of the game's choice, such as message keys. A sub-category entry wins over its category's.</summary>
    public sealed class ErrorMapper<T>
    {
        private readonly Dictionary<Enum, T> _values = [];

        public T? this[Error error]
        {
            get
            {
                // The undefined sub-category is the same value as the undefined category, and must not match that entry.
                var hasSubCategory = error.SubCategory is not Error.BaseCategory;
                return hasSubCategory && _values.TryGetValue(error.SubCategory, out var value) ? value : this[error.Category];
            }
        }

        public T? this[Enum key] => _values.GetValueOrDefault(key);

        /// <summary>Adds an entry for a category or sub-category. Throws if it already has one.</summary>
        public void AddMapping(Enum key, T value) => _values.Add(key, value);
    }

    /// <summary>Writes a local failure in the platform's error format, so that one parser handles both.</summary>
    public static string GenerateErrorBody(Enum subCategory, string? details)
    {
        var error = new Error(subCategory, details, null);
        return Json.Write(new _defaultHTTPBody
        {
            result = "Failure",
            error = new _Error { category = error.Category.ToString(), subCategory = error.SubCategory.ToString(), details = error.Details },
        });
    }
}
