using System.Numerics;
using Korvex.Engine;
using Korvex.Nimbral.Libs.Core.Balancing;
using Korvex.Vantor.Core.BuildTools.Data;
using Korvex.Vantor.Core.ChallengeRequirements.Controllers;
using Korvex.Vantor.Core.Structures.Data;
using Korvex.Vantor.Core.Structures.Services;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.ChallengeRequirement;

namespace Korvex.Vantor.EndToEnd.Requirements;

/// <summary>Requirements under the real building tools. The challenge asks for 10 structures in total and 2 benches.</summary>
public sealed class RequirementPlayTests : IDisposable
{
    private readonly TestBoard _board = new("Valley");

    public RequirementPlayTests()
    {
        var valley = Balancing.GetAll<ChallengeResource>().Single(static challenge => challenge.Name == "Valley");
        valley.ChallengeRequirements = new ChallengeRequirementDefinition
        {
            MinTotalStructuresAmount = 10,
            ChallengeStructureRequirement = [new() { Amount = 2, StructureResource = BoardBrushing.Kind("Bench") }],
        };
        _board.ReloadArea();
        _board.SelectTool(BuildToolType.Structures);
        _board.Host.Run(30);
    }

    private static IStructuresDataReader Structures => TestBoard.Reader<IStructuresDataReader>();

    /// <summary>The top bar, and the bench row of the card.</summary>
    private (string Total, string Benches) Shown => (
        _board.Ui.TextOf("Challenge/Progress/Count"),
        Find.Named("Scenario_BuildMode")!.GetComponentsInChildren<FilterRequirementListItem>()[0].ProgressInfo.AmountString);

    public void Dispose() => _board.Dispose();

    [Fact]
    public void Placing_and_bulldozing_count_but_moving_and_painting_do_not()
    {
        var (first, moved, second) = (new Vector2(-20, -46), new Vector2(-8, -46), new Vector2(4, -46));
        PlaceBench(first);
        Assert.Equal(("1/10", "1/2"), Shown);

        _board.Press(first);
        _board.Host.Run(40);
        _board.MoveAlong(TestBoard.Trace(2, first, moved));
        _board.Release();
        _board.Host.Run(30);
        Assert.Equal(moved.X, Assert.Single(Structures.GetAllStructuresData()).Position.X, 3f);
        Assert.Equal(("1/10", "1/2"), Shown);

        _board.SelectStructureBrush("Fence");
        _board.Drag(new(-30, -58), new(10, -58));
        _board.Host.Run(30);
        Assert.Contains(Structures.GetAllStructuresData(), static structure => structure.StructureType == StructureType.BrushedStructure);
        Assert.Equal(("1/10", "1/2"), Shown);

        _board.SelectTool(BuildToolType.Structures);
        PlaceBench(second);
        Assert.Equal(("2/10", "1/2"), Shown);
        _board.Host.Run(18);
        Assert.Equal(("2/10", "2/2"), Shown);

        _board.SelectBulldozer("Structures");
        _board.Host.Run(10);
        _board.Press(new(-30, -58));
        _board.Scrub(new(-30, -58), 30);
        _board.MoveAlong(TestBoard.Trace(0.5f, new(-30, -58), new(10, -58), second, first));
        _board.Release();
        _board.Host.Run(30);
        Assert.Empty(Structures.GetAllStructuresData());
        Assert.Equal(("0/10", "0/2"), Shown);
        Assert.Empty(_board.Errors);
    }

    private void PlaceBench(Vector2 ground)
    {
        var service = _board.Service<IStructureService>();
        service.SetSelectedStructureResourceRef(BoardBrushing.Kind("Bench"), immediately: false);
        service.BeginStructurePlacement();
        service.MoveBeingPlacedStructure(new Vector3(ground.X, 0, ground.Y));
        service.TryPlaceBeingPlacedStructure();
        service.SetSelectedStructureResourceRef(default, immediately: false);
        _board.Host.Run();
    }
}
