using Nimbral.Common.Enums;

namespace Nimbral.Common.Extension;

/// <summary>Evaluates comparisons.</summary>
public static class ComparisonExtension
{
    /// <summary>Evaluates "comparisonValue operator currentValue"; false for an undefined operator.</summary>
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
