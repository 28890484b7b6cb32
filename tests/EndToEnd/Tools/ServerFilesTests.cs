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

    private const string Shops = """
        Shops:
        - Sections:
          - Offers:
            - OfferId: 1
              Price: { ResourceRef: fb90eef1-cfae-4170-8e9d-d2aad3a1915b, Quantity: 30 }
              Goods: [{ ResourceRef: fb90eef1-cfae-4170-8e9d-d2aad3a1915b, Quantity: 40 }]
            - OfferId: 2
              Product: gems
              Goods: [{ ResourceRef: fb90eef1-cfae-4170-8e9d-d2aad3a1915b, Quantity: 40 }]
        """;

    private readonly TestHost _host = new();
    private readonly ContentFolder _content = new(
        ("project.yaml", "foreignFolders: [balancing]"),
        ("Texts/English.texts", "Challenge_Alpine_Name: Alpine\nChallenge_Alpine_Desc: High up.\nLocation_Alpine: Peak"),
        ("balancing/standard/ItemResource/Tickets.yaml", "Id: fb90eef1-cfae-4170-8e9d-d2aad3a1915b\nName: Tickets"),
        ("balancing/Schedule.yaml", "Tracks:\n- { Name: Alpine, PeriodInMinutes: 60, Challenges: [7d1f0c52-3b8e-4a67-9c14-5e2a8b6f90d3] }"));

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
    [InlineData("Name: Alpine", "Name: Alpine: in winter", "(2,13): invalid YAML: While scanning a plain scalar value, found invalid mapping. A text with a colon")]
    [InlineData("Quantity: 30 }\nSubm", "Quantity: 30\nSubm", "(7,65): A bracket is not closed")]
    [InlineData("Quantity: 30 }\nSubm", "Quantity: -30 }\nSubm", "(7,75): Quantity must be at least 0, not -30")]
    [InlineData("Name: Alpine", "Name: Alpine\nChallengeRewards: [{ RatingRequirement: 500 }]", null)]
    [InlineData("Name: Alpine", "Name: Alpine\nChallengeRewards: [{ RatingRequirement: 650 }]", "(3,41): No design is rated 650. The best rating is 500")]
    public void A_mistake_in_a_record_is_reported_once_and_with_its_line(string text, string mistake, string? expected) =>
        AssertReported("balancing/standard/ChallengeResource/Alpine.yaml", Record.Replace(text, mistake), expected is null ? null : "standard/ChallengeResource/Alpine.yaml" + expected);

    [Theory]
    [InlineData("Category: Structure\nCost: { ResourceRef: fb90eef1-cfae-4170-8e9d-d2aad3a1915b, Quantity: 30 }", null)]
    [InlineData("Category: brush", null)]
    [InlineData("Category: Structure", "standard/StructureResource/Hut.yaml(1,1): Hut has no Cost")]
    public void A_building_that_the_build_menu_would_leave_out_is_reported(string line, string? expected) =>
        AssertReported("balancing/standard/StructureResource/Hut.yaml", $"Id: 5a0c3b8e-4a67-4c14-9e2a-8b6f90d37d1f\nName: Hut\n{line}", expected);

    [Theory]
    [InlineData("OfferId: 1", "OfferId: 1", null)]
    [InlineData("OfferId: 2", "OfferId: 1", "Shops.yaml(7,16): There is another offer 1")]
    [InlineData("Product: gems", "Product: gem", "Shops.yaml(8,16): There is no product 'gem'")]
    [InlineData("  Product: gems", "", "Shops.yaml(7,7): The offer needs either a Price or a Product")]
    [InlineData("Goods: [{ ResourceRef: fb90", "Goods: [{ ResourceRf: fb90", "Shops.yaml(6,")]
    public void A_mistake_in_the_shop_is_reported_with_its_line(string text, string mistake, string? expected)
    {
        _content.Write("balancing/Store.yaml", "Products: [{ ProductId: gems }]");
        AssertReported("balancing/Shops.yaml", Shops.Replace(text, mistake), expected);
    }

    [Theory]
    [InlineData("Tracks: [{ Name: Alpine, Minutes: 60 }]", "Schedule.yaml(1,")]
    [InlineData("Tracks: [{ Name: Alpine, Challenges: [7d1f0c52-3b8e-4a67-9c14-5e2a8b6f90d3] }]", "Schedule.yaml(1,10): The track needs a PeriodInMinutes")]
    [InlineData("Tracks: [{ PeriodInMinutes: 1441, Challenges: [7d1f0c52-3b8e-4a67-9c14-5e2a8b6f90d3] }]", "Schedule.yaml(1,29): A period has 1440 minutes at most")]
    public void A_mistake_in_the_schedule_is_reported_with_its_line(string schedule, string expected) =>
        AssertReported("balancing/Schedule.yaml", schedule, expected);

    [Theory]
    [InlineData("{ Quality: 1 }", null)]
    [InlineData("{ Quality: 47 }", "(1,37): Quality must be from 0 to 1, not 47")]
    [InlineData("{ Picture: Alpine01.jpg }, { Picture: Alpine01.jpg }", "(1,64): There is another design with the picture Alpine01.jpg")]
    public void A_mistake_in_the_house_players_designs_is_reported_with_its_line(string designs, string? expected)
    {
        _content.Write("balancing/pictures/Alpine01.jpg", "");
        AssertReported("balancing/House.yaml", $"Challenges: [{{ Designs: [{designs}] }}]", expected is null ? null : "House.yaml" + expected);
    }

    [Fact]
    public void A_value_out_of_range_in_an_asset_is_reported_with_its_line()
    {
        _content.Write("Brush.asset", "type: NatureBrushConfig\n_radius: -7");

        Check();

        Assert.Contains("content/Brush.asset(2,10): _radius must be at least 0, not -7.", _content.Messages);
    }

    [Fact]
    public void An_invalid_file_of_texts_is_reported_without_everything_that_uses_them()
    {
        _content.Write("Main.language", "- English");
        _content.Write("Texts/English.texts", "Challenge_Alpine_Desc: Up high: a village");
        _content.Write("balancing/standard/ChallengeResource/Alpine.yaml", Record);

        Check();

        Assert.StartsWith("content/Texts/English.texts(1,31): invalid YAML", Assert.Single(_content.Messages));
    }

    private void AssertReported(string file, string text, string? expected)
    {
        _content.Write("balancing/standard/ChallengeResource/Alpine.yaml", Record);
        _content.Write(file, text);

        Check();

        if (expected is null) Assert.Empty(_content.Messages);
        else Assert.StartsWith("content/balancing/" + expected, Assert.Single(_content.Messages));
    }

    private void Check()
    {
        var check = new ContentCheck(ContentCatalogue.Read(_content.Path, _content.Problems));
        check.Run();
        new ServerFiles(check, _content.Path, "balancing").Check();
        ValueRanges.Check(check.Catalogue, _content.Path);
    }
}
