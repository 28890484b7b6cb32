/*
 * Loads the template model of each structure that has a cost, compares its mesh bounds with half
 * the plot size and gathers the mismatches in a list, so a single run names all offending
 * structures.
 */
using System.Numerics;
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.Structures.Config;
using Korvex.Vantor.Global.Configs;
using Vantor.Common.Balancing.Model.Structure;

namespace Korvex.Vantor.EndToEnd.Structures;

public sealed class PlotModelTests
{
    /// <summary>The model maker and the structure configs each state the size of a plot; this keeps them in step.</summary>
    [Fact]
    public void Every_structure_reaches_the_street_and_keeps_to_its_plot()
    {
        const float Overhang = 0.7f;
        using var board = new TestBoard();
        var configs = TestBoard.Reader<IConfigDataReader>();
        var faults = new List<string>();

        foreach (var kind in Balancing.GetAllRefs<StructureResource>().Where(static kind => kind.Get().Cost is not null))
        {
            var config = configs.GetStructureConfig(kind)!;
            var half = config.GetSize(BoardBrushing.Config<StructuresGlobalConfig>().TileSizeInMetres) / 2;
            var model = board.Host.Load<SceneObject>((string)config.StructureTemplateAssetReference.RuntimeKey)!;
            var bounds = model.GetComponent<MeshRenderer>()!.Mesh!.Bounds;
            // The larger reach of the two sides of each axis counts, so an off-centre model shows
            // up: bounds from -5 to 4 on a half of 4 give an excess of 1.
            var excess = Vector3.Max(bounds.Max, -bounds.Min) - half;
            if (MathF.Max(excess.X, excess.Z) > Overhang) faults.Add($"{config.Name} overhangs its plot");
            // Positive Z is the street side; stopping short at the back is not reported.
            if (bounds.Max.Z < half.Z - 0.25f) faults.Add($"{config.Name} ends before the street");
            if (excess.X < -Overhang) faults.Add($"{config.Name} is narrower than its plot");
        }

        Assert.Empty(faults);
    }
}
