using Nimbral.Common.Exceptions;

namespace Vantor.Common.Exceptions;

/// <summary>The errors that the game's backend adds to those of the platform.</summary>
public static class KnownErrors
{
    /// <summary>Errors that belong to no single feature.</summary>
    public static class General
    {
        public static NimbralException HandledError(string message) => new(10000, 500, message);
    }

    /// <summary>A purchase was refused.</summary>
    public static class Shop
    {
        public static NimbralException ReceiptAlreadyUsed => new(10200, 409, "The receipt has already been used");
    }

    /// <summary>The backend is closed for maintenance; the game then shows its goodbye popup.</summary>
    public static class Maintenance
    {
        public static NimbralException UnderMaintenance => new(10100, 500, "Under maintenance");
    }
}
