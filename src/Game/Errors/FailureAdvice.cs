using System.Net;
using Korvex.Vantor.Global.Loca.Data;
using Nimbral.ClientAPI;

namespace Korvex.Vantor.Global.Errors.Services;

/// <summary>What the player can do about a failed request. The local backend reports a full disk, which is the player's own.</summary>
public static class FailureAdvice
{
    public static string For(Exception failure, LocaDataReader texts) => texts.Tr(IsDiskFull(failure) ? "DiskFull_Check" : "Connection_Check");

    public static bool IsDiskFull(Exception failure) => failure is Error { StatusCode: (long)HttpStatusCode.InsufficientStorage };
}
