namespace Nimbral.Common.Exceptions;

/// <summary>
/// The platform's errors and their codes. Errors without parameters are shared instances, unless each use needs its own
/// exception.
/// </summary>
public static class KnownErrors
{
    /// <summary>Errors that belong to no single feature.</summary>
    public static class General
    {
        public static NimbralException Unhandled(Exception cause) => new(0, 500, cause.Message, cause);

        public static NimbralException InvalidInput(string message) => new(1, 400, message);

        public static NimbralException NotFound { get; } = new(2, 404, "Not found");

        public static NimbralException Unauthorized(string message) => new(3, 401, message);

        public static NimbralException UserBanned(string message) => new(4, 403, message);
    }

    /// <summary>A request that would change the inventory does not fit the player's items or the balancing data.</summary>
    public static class Transaction
    {
        public static NimbralException InvalidEntity { get; } = new(101, 400, "Invalid entity");

        public static NimbralException InvalidQuantity(string message) => new(102, 400, message);

        public static NimbralException InvalidInventory { get; } = new(103, 400, "Invalid inventory");

        public static NimbralException InvalidResource(string message) => new(104, 400, message);

        public static NimbralException InvalidLevelUp { get; } = new(105, 400, "Invalid level up");
    }

    /// <summary>Stored data could not be read or written. Not used by the game.</summary>
    public static class Repository
    {
        public static NimbralException ImplementationError => new(201, 500, "Repository implementation error");

        public static NimbralException GeneralError(Exception cause) =>
            new(202, 500, $"Repository error {cause.Message}", cause);

        public static NimbralException IncorrectDataFormat(string message) => new(203, 500, message);

        public static NimbralException IntegrationError(string message) => new(204, 500, message);
    }

    /// <summary>A service that the backend depends on has failed. Not used by the game.</summary>
    public static class Infrastructure
    {
        public static NimbralException RemoteServiceError(string message, Exception cause) =>
            new(301, 502, message, cause);

        public static NimbralException RemoteServiceError(string message) => new(302, 500, message);
    }

    /// <summary>The balancing data is incomplete or contradicts itself.</summary>
    public static class Balancing
    {
        public static NimbralException IncorrectBalancing(string message) => new(401, 500, message);

        public static NimbralException SingletonNotFound(Type type) =>
            new(402, 500, $"Resource of type '{type.FullName}' not found");

        public static NimbralException CannotSendBalancingVersion(string message) => new(403, 403, message);
    }

    /// <summary>Club errors. Not used by the game.</summary>
    public static class Club
    {
        public static NimbralException UserIsMemberOfAnotherClub(string message) => new(501, 500, message);

        public static NimbralException NoRights(string message) => new(502, 500, message);

        public static NimbralException NoMemberSlotAvailable(string message) => new(504, 500, message);

        public static NimbralException ProfaneName { get; } = new(505, 500, "Profane name");

        public static NimbralException ProfaneDescription { get; } = new(506, 500, "Profane description");
    }

    /// <summary>Tutorial progress errors.</summary>
    public static class Tutorial
    {
        public static NimbralException CompletionModeNotSupported(string message) => new(601, 500, message);
    }

    /// <summary>Errors of linked social network accounts.</summary>
    public static class Social
    {
        public static NimbralException NotSupportedNetwork => new(801, 500, "Not supported Network");

        public static NimbralException TokenValidationFail => new(804, 500, "Token validation fail");
    }
}
