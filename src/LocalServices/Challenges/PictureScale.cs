using System.Collections.Concurrent;

namespace Korvex.LocalServices.Challenges;

/// <summary>
/// Scores a design's picture against those of the house players. Streets, trees and flowers are not in the submitted list of
/// structures: only the picture shows them.
/// </summary>
internal sealed class PictureScale(HouseFile house, string pictureFolder)
{
    private readonly ConcurrentDictionary<Guid, (double Least, double Most)?> _ranges = [];

    /// <param name="challenge">Lands differ in detail, so only pictures of the same challenge are compared.</param>
    /// <param name="detail">As returned by <see cref="Jpeg.Measure"/>.</param>
    /// <returns>From 0, as plain as the plainest house design, to 1, as rich as the richest.</returns>
    public double ScoreOf(Guid challenge, double detail) =>
        _ranges.GetOrAdd(challenge, MeasureHouseDesigns) is var (least, most) ? Math.Clamp((detail - least) / (most - least), 0, 1) : 0;

    /// <summary>Null without two pictures to compare with.</summary>
    private (double Least, double Most)? MeasureHouseDesigns(Guid challenge)
    {
        var details = house.DesignsOf(challenge)
            .Select(design => new FileInfo(Path.Combine(pictureFolder, design.Picture))).Where(file => file.Exists)
            .Select(file => Jpeg.TryMeasure(File.ReadAllBytes(file.FullName))).OfType<double>().ToList();
        return details.Count > 0 && details.Max() > details.Min() ? (details.Min(), details.Max()) : null;
    }
}
