using Nimbral.Common.Enums;

namespace Nimbral.Common.Extension;

/// <summary>Evaluates comparisons.</summary>
public static class ComparisonExtension
{
    /// <summary>Reads "comparisonValue operator currentValue"; an operator that does not exist is never met.</summary>
    public static bool Check(this Comparison comparison, int comparisonValue, int currentValue) => comparison switch
    {
        Comparison.Equal => comparisonValue == currentValue,
        Comparison.Unequal => comparisonValue != currentValue,
        Comparison.LessThan => comparisonValue < currentValue,
        Comparison.LessThanOrEqual => comparisonValue <= currentValue,
        Comparison.GreaterThan => comparisonValue > currentValue,
        Comparison.GreaterThanOrEqual => comparisonValue >= currentValue,
        _ => false,
    };
}
