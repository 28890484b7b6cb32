/*
 * Carries one estimate of a device's power as a score, a confidence and an optional measurement
 * text. The factory methods each fix the confidence, so a caller picks the method by how much its
 * evidence is worth and passes only score and text. GetPercentage then turns the confidence into a
 * number for weighing estimates against each other.
 */
using System.Globalization;

namespace Korvex.Vantor.Global.Quality.Services;

/// <summary>The weight of an estimate.</summary>
public enum QualityConfidence
{
    None = 0,
    Low = 1,
    Medium = 2,
    High = 3,
}

/// <summary>Converts a confidence to its weight.</summary>
public static class QualityConfidenceExtension
{
    /// <summary>
    /// None has no weight and throws, so a caller has to sort out results without an estimate
    /// before weighing the rest.
    /// </summary>
    public static float GetPercentage(this QualityConfidence confidence) => confidence switch
    {
        QualityConfidence.Low => 0.5f,
        QualityConfidence.Medium => 1,
        QualityConfidence.High => 1.5f,
        _ => throw new NotSupportedException($"The confidence {confidence} has no weight."),
    };
}

/// <summary>One strategy's estimate of the device.</summary>
/// <param name="Percentage">From 0 (weakest) to 1; -1 without an estimate.</param>
/// <param name="AdditionalInfo">The measurement, for the log.</param>
public readonly record struct QualityDetectionResult(QualityConfidence Confidence, float Percentage, string? AdditionalInfo)
{
    public string AdditionalInfoString => string.IsNullOrEmpty(AdditionalInfo) ? "" : $"({AdditionalInfo})";

    public static QualityDetectionResult LowConfidence(float percentage, string? info) => new(QualityConfidence.Low, percentage, info);

    public static QualityDetectionResult Confident(float percentage, string? info) => new(QualityConfidence.Medium, percentage, info);

    public static QualityDetectionResult HighConfidence(float percentage, string? info) => new(QualityConfidence.High, percentage, info);

    /// <summary>
    /// The score of -1 lies outside the range 0 to 1, so it cannot be taken for a real score of 0.
    /// </summary>
    public static QualityDetectionResult None(string? info = null) => new(QualityConfidence.None, -1, info);

    /// <summary>
    /// The invariant culture keeps the decimal point on every device, as in "Confidence: Low,
    /// Percentage: 0.5 (api level: 27)".
    /// </summary>
    public override string ToString() => Confidence == QualityConfidence.None
        ? $"Confidence: None {AdditionalInfoString}"
        : string.Create(CultureInfo.InvariantCulture, $"Confidence: {Confidence}, Percentage: {Percentage} {AdditionalInfoString}");
}
