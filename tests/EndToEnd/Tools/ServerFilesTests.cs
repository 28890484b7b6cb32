using Korvex.ContentChecks;
using Korvex.Engine.Content;
using Korvex.Testing;

namespace Korvex.Vantor.EndToEnd.Tools;

/// <summary>The content check's errors for a mistake in the balancing.</summary>
public sealed class ServerFilesTests : IDisposable
{
    private const string Record = """
        Id: 7d1f0c52-3b8e-4a67-9c14-5e2a8b6f90d3
        Name: Alpine
        LocaId: Challenge_Alpine
        LocationLocaId: Location_Alpine
        Map: { AssetId: Map_Alpine }
        ChallengeSetup: { AssetId: Challenge_Alpine_Master }
        EntryCost: { ResourceRef: fb90eef1-cfae-4170-8e9d-d2aad3a1915b, Quantity: 30 }
        SubmissionReward: { ResourceRef: fb90eef1-cfae-4170-8e9d-d2aad3a1915b, Quantity: 30 }
        """;

    private readonly TestHost _host = new();
    private readonly ContentFolder _content = new(
        ("project.yaml", "foreignFolders: [balancing]"),
        ("Texts/English.texts", "Challenge_Alpine_Name: Alpine\nChallenge_Alpine_Desc: High up.\nLocation_Alpine: Peak"),
        ("balancing/standard/ItemResource/Tickets.yaml", "Id: fb90eef1-cfae-4170-8e9d-d2aad3a1915b\nName: Tickets"),
        ("balancing/Schedule.yaml", "Tracks:\n- { Name: Alpine, Challenges: [7d1f0c52-3b8e-4a67-9c14-5e2a8b6f90d3] }"));

    public void Dispose()
    {
        _host.Dispose();
        _content.Dispose();
    }

    [Theory]
    [InlineData("Name: Alpine", "Name: Alps", null)]
    [InlineData("Id: 7d1f0c52-3b8e-4a67-9c14-5e2a8b6f90d3", "Id:", "(1,4): The record needs an Id")]
    [InlineData("Location_Alpine", "Location_Alpin", "(4,17): There is no text 'Location_Alpin'")]
    [InlineData("EntryCost: { ResourceRef: fb90", "EntryCost: { ResourceRef: fb91", "(7,27): There is no record with the Id fb91")]
    [InlineData("EntryCost: { ResourceRef", "EntryCost: { ResourceRf", "(7,")]
    [InlineData("EntryCost: {", "EntryCost: }", "(7,12)")]
    public void A_mistake_in_a_record_is_reported_once_and_with_its_line(string text, string mistake, string? expected)
    {
        _content.Write("balancing/standard/ChallengeResource/Alpine.yaml", Record.Replace(text, mistake));
        var check = new ContentCheck(ContentCatalogue.Read(_content.Path, _content.Problems));
        check.Run();

        new ServerFiles(check, _content.Path, "balancing").Check();

        if (expected is null) Assert.Empty(_content.Messages);
        else Assert.StartsWith("content/balancing/standard/ChallengeResource/Alpine.yaml" + expected, Assert.Single(_content.Messages));
    }
}
