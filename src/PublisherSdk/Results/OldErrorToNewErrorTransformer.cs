/*
 * Maps an error pair from the older services, a code and a message, to one of the enum values
 * nested in Error. Transform first replaces a message that starts with a prefix in
 * WildCardTransform by that prefix and a star, then searches TransformMap for the exact pair, then
 * for the code with an empty message, and ends at Undefined. The two tables therefore belong
 * together: a prefix is useful only if the map holds its starred form, and variable text reaches a
 * starred key only through its prefix. Transform keeps no state between calls.
 */
namespace ZRQ;

public static partial class SDK
{
    /// <summary>Translates the error code and message of the platform's older services into a sub-category.</summary>
    public static class OldErrorToNewErrorTransformer
    {
        /// <summary>Prefixes of messages that end in variable text. Such a message is looked up as its prefix plus "*".</summary>
        public static IReadOnlyList<string> WildCardTransform { get; } =
        [
            "found no account connected to",
            "Document ",
            "Invalid language, must be ISO 639-1:",
            "missing field",
            "Invalid name:",
            "Attribute fileName.fileExtension is invalid. It should be ",
        ];

        /// <summary>An entry with an empty message is the fallback for its code.</summary>
        public static IReadOnlyDictionary<(string? Code, string? Message), Enum> TransformMap { get; } = new Dictionary<(string?, string?), Enum>
        {
            // The values come from several enum types, so a value's type gives the category and
            // the value itself the sub-category. A message can overrule its code: not-authorized
            // with "No existing account" becomes NotFound.NoAccount. Keys compare by exact,
            // case-sensitive text, so "missing field*" and "Missing email" are unrelated and lead
            // to different results. A key entered twice does not throw with this index syntax; the
            // later entry silently replaces the earlier one. Codes such as bad-input and not-found
            // have no entry with an empty message, so their unlisted messages end as Undefined.
            [("account-exists", "")] = Error.DuplicateEntry.AccountExists,
            [("bad-input", "Attribute fileName.fileExtension is invalid. It should be *")] = Error.InvalidInput.InvalidType,
            [("bad-input", "Authorization header is not found")] = Error.InvalidInput.AuthMissing,
            [("bad-input", "Could not parse Authorization header => something wrong with session header")] = Error.InvalidInput.AuthMissing,
            [("bad-input", "Could not parse credentials from body")] = Error.InvalidInput.AuthMissing,
            [("bad-input", "Email is not valid")] = Error.BadUserInput.InvalidEmail,
            [("bad-input", "Invalid header")] = Error.InvalidInput.InvalidHeader,
            [("bad-input", "Invalid language, must be ISO 639-1:*")] = Error.InvalidInput.InvalidFormat,
            [("bad-input", "Invalid name:*")] = Error.InvalidInput.InvalidFormat,
            [("bad-input", "Missing document type")] = Error.InvalidInput.MissingParameter,
            [("bad-input", "Missing email")] = Error.InvalidInput.MissingParameter,
            [("bad-input", "Missing part or whole of shadow credentials object in body")] = Error.InvalidInput.AuthMissing,
            [("bad-input", "Missing password")] = Error.InvalidInput.MissingParameter,
            [("bad-input", "Missing required query parameters")] = Error.InvalidInput.MissingParameter,
            [("bad-input", "Mod content is missing.")] = Error.InvalidInput.MissingParameter,
            [("bad-input", "Shadow account has already been merged with the full account.")] = Error.DuplicateEntry.ShadowAlreadyMerged,
            [("bad-input", "Some of the provided mods do not exist")] = Error.NotFound.NoMod,
            [("bad-input", "Specified mod could not be found.")] = Error.NotFound.NoMod,
            [("bad-input", "This mod can not be installed")] = Error.NotFound.NoModVersion,
            [("bad-input", "User already registered")] = Error.DuplicateEntry.AccountExists,
            [("bad-input", "activationSetId: Must be a positive integer")] = Error.InvalidInput.InvalidFormat,
            [("bad-input", "missing field*")] = Error.InvalidInput.AuthMissing,
            [("bad-input", "mods: Must be set")] = Error.InvalidInput.MissingParameter,
            [("bad-password-length", "")] = Error.InvalidInput.InvalidLength,
            [("database-failure", "")] = Error.InternalError.DBError,
            [("duplicate-entry", "Document *")] = Error.DuplicateEntry.DocumentExists,
            [("forbidden-task-query", "Forbidden task query")] = Error.NotAuthorized.ForbiddenAccess,
            [("internal-error", "")] = Error.InternalError.InternalError,
            [("internal-error", "Provided rating value is not allowed.")] = Error.InvalidInput.InvalidFormat,
            [("invalid-ISO-8601-format", "")] = Error.InvalidInput.InvalidFormat,
            [("invalid-country-code", "")] = Error.InvalidInput.InvalidFormat,
            [("invalid-email", "")] = Error.BadUserInput.InvalidEmail,
            [("invalid-input-length", "")] = Error.InvalidInput.InvalidLength,
            [("invalid-language-code", "")] = Error.InvalidInput.InvalidFormat,
            [("invalid-mod-state", "Updates are disabled for this mod.")] = Error.InvalidState.ModDisabled,
            [("invalid-script-code", "")] = Error.InvalidInput.InvalidFormat,
            [("missing-required-account-details-keys", "")] = Error.InvalidInput.MissingParameter,
            [("not-authorized", "")] = Error.NotAuthorized.ForbiddenAccess,
            [("not-authorized", "A user is not authorized to manage given activation set.")] = Error.NotFound.NoModLoadout,
            [("not-authorized", "Expired refresh token.")] = Error.NotAuthorized.ExpiredRefreshToken,
            [("not-authorized", "Expired session token.")] = Error.NotAuthorized.ExpiredSessionToken,
            [("not-authorized", "No existing account")] = Error.NotFound.NoAccount,
            [("not-authorized", "Not authorized")] = Error.NotAuthorized.ForbiddenAccess,
            [("not-authorized", "Unauthorized")] = Error.NotAuthorized.ForbiddenAccess,
            [("not-authorized", "User is not authorized to access this resource")] = Error.NotAuthorized.ForbiddenAccess,
            [("not-authorized", "found no account connected to*")] = Error.NotFound.NoAccount,
            [("not-found", "Could not find document")] = Error.NotFound.NoDocument,
            [("not-found", "Merge-task-not-found")] = Error.NotFound.NoMergeTask,
            [("not-found", "No matching document")] = Error.NotFound.NoDocument,
            [("not-found", "resource could not be found")] = Error.NotFound.NoResource,
            [("parse-failure", "")] = Error.InvalidInput.InvalidFormat,
            [("profile-does-not-exists", "profile username does not exist in table")] = Error.NotFound.NoProfile,
            [("session-does-not-exist", "there was no session found for the supplied input")] = Error.NotAuthorized.ExpiredSessionToken,
            [("shadow-account-not-qualified", "")] = Error.NotAuthorized.SessionTooLowTrustLevel,
            [("third-party-exception", "")] = Error.InternalError.ThirdPartyException,
            [("ua", "")] = Error.BadUserInput.UA,
            [("unsupported-account-details-keys", "")] = Error.InvalidInput.InvalidFormat,
            [("write-error", "Merge Error")] = Error.InternalError.InternalError,
        };

        /// <summary>Returns the sub-category, or <see cref="Error.BaseCategory.Undefined"/> for an unknown pair.</summary>
        public static Enum Transform(string? errorCode, string? errorMessage)
        {
            // The first match in list order wins, so a prefix that extends another has to stand
            // before it. A prefix also takes over exact entries that begin with it: adding
            // "Missing " would turn "Missing email" into "Missing *", and the exact entry could no
            // longer be found. A null message matches no prefix, and the ordinal comparison is
            // case-sensitive like the map.
            var prefix = WildCardTransform.FirstOrDefault(candidate => errorMessage?.StartsWith(candidate, StringComparison.Ordinal) == true);
            // For example, "Invalid name: a?b" becomes "Invalid name:*". The replacement ignores
            // the code, so a not-found error with "Document 7" is searched as "Document *", which
            // is listed under duplicate-entry alone, and ends as Undefined.
            var message = prefix is null ? errorMessage : prefix + "*";
            // Enum is a reference type, so a missing key gives null and the next lookup runs. With
            // not-authorized and an unlisted message, the second lookup returns ForbiddenAccess;
            // with database-failure, whatever the message, it returns DBError. A null message goes
            // the same way, as the tuple key accepts null, while a null code matches no entry and
            // gives Undefined.
            return TransformMap.GetValueOrDefault((errorCode, message))
                ?? TransformMap.GetValueOrDefault((errorCode, ""))
                ?? Error.BaseCategory.Undefined;
        }
    }
}
