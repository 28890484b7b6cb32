/*
 * Thrown by BalancingData when an id is empty or unknown, or when no singleton of the requested
 * class was loaded.
 */
namespace Korvex.Nimbral.Libs.Core.Balancing;

/// <summary>A requested balancing resource does not exist.</summary>
public sealed class BalancingException : Exception
{
    public BalancingException()
    {
    }

    public BalancingException(string message)
        : base(message)
    {
    }

    public BalancingException(string message, Exception innerException)
        : base(message, innerException)
    {
    }
}
