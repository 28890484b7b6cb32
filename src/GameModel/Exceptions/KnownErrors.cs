using Nimbral.Common.Exceptions;

namespace Vantor.Common.Exceptions;

/// <summary>The errors that the game's backend adds to those of the platform.</summary>
public static class KnownErrors
{
    public static class General
    {
        public static NimbralException HandledError(string message) => new(10000, 500, message);
    }

    public static class Shop
    {
        public static NimbralException ReceiptAlreadyUsed => new(10200, 409, "The receipt has already been used");
    }

    public static class Maintenance
    {
        public static NimbralException UnderMaintenance => new(10100, 500, "Under maintenance");
    }
}
