/*
 * Tests how CaldorResourceConverter turns a folder of YAML files into typed resources. Each test
 * writes its files with Write, converts the whole folder with Read and checks the resulting list
 * or the exception. xUnit creates a new instance of the class for each test case, so every case
 * works in its own temporary folder, which Dispose deletes.
 */
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item.Levelable;
using Nimbral.Common.Balancing.Model.Singleton.RecurrentReward;
using Nimbral.Common.Caldor;
using Nimbral.Common.Enums;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Leaderboard;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Nimbral.Tests.Caldor;

public sealed class ResourceFilesTests : IDisposable
{
    private const string Id = "Id: 93790d41-fd4d-4a61-a0c6-68743b28ba96\n";

    private readonly string _folder = Directory.CreateTempSubdirectory("resources").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Fields_missing_from_a_file_keep_their_defaults()
    {
        // The type's folder may lie below another one, here v1. The raw string loses the
        // indentation of its closing quotes, so the YAML starts at the first column.
        Write("v1/StructureResource/bench.yaml", Id + """
            Name: Bench
            Category: Structure
            MaxCount: null
            StructureConfig: { AssetId: structures/bench }
            Cost:
              ResourceRef: 9CF238FA-F637-438B-8B5A-A4520572E20F
              Quantity: 40
            TagAssignments:
              - Tag: 11111111-2222-3333-4444-555555555555
            Unknown: 1
            """);
        // Neither this file, whose folder names no resource type, nor the text file may add a
        // resource; Assert.Single checks that.
        Write("Misc/notes.yaml", "Text: not a resource");
        Write("StructureResource/readme.txt", "not read");

        var bench = Assert.IsType<StructureResource>(Assert.Single(Read()));

        Assert.Equal("93790d41-fd4d-4a61-a0c6-68743b28ba96", bench.Id.ToString());
        // MaxCount is 0 although the file says null, and RefundModifier is 1 although the file
        // omits it. The Unknown key is ignored because Read is lenient by default.
        Assert.Equal(("Bench", "Structure", 0, 1f), (bench.Name, bench.Category, bench.MaxCount, bench.RefundModifier));
        Assert.Equal("structures/bench", bench.StructureConfig?.AssetId);
        Assert.Equal("9cf238fa-f637-438b-8b5a-a4520572e20f", bench.Cost?.ResourceRef.ToString());
        Assert.Equal(40, bench.Cost?.Quantity);
        Assert.Equal(
            ResourceRef<AbstractTagResource>.Of("11111111-2222-3333-4444-555555555555"),
            Assert.Single(bench.TagAssignments!).Tag);
    }

    [Fact]
    public void Every_kind_of_value_is_read_from_text()
    {
        Write("ChallengeSingleton/a.yaml", "Id: 00000000-0000-0000-0000-000000000001\nMinimumRating: 100\nTopScoreScript: \"12\"");
        Write("ColorTagResource/b.yaml", "Id: 00000000-0000-0000-0000-000000000002\nr: 255\nHideFromClient: true");
        Write("LeaderboardSingleton/c.yaml", "Id: 00000000-0000-0000-0000-000000000003\nPlayerLeaderboardExpireTime: 2.12:00:00");
        Write("RecurrentRewardResource/d.yaml", "Id: 00000000-0000-0000-0000-000000000004\nRecurrentTimeReference: Day\nStartingDate: 2024-05-01T00:00:00Z");
        Write("ProgressionTableResource/e.yaml", """
            Id: 00000000-0000-0000-0000-000000000005
            ProgressionTable:
              - Level: 2
                Requirements: [{ Quantity: { Quantity: 3 }, Operator: GreaterThan }]
            """);

        var all = Read();

        // The results follow the order of the folder names, not of the ids or file names:
        // ProgressionTableResource with id 5 comes before RecurrentRewardResource with id 4.
        var challenge = Assert.IsType<ChallengeSingleton>(all[0]);
        Assert.Equal((100, "12"), (challenge.MinimumRating, challenge.TopScoreScript));
        var tag = Assert.IsType<ColorTagResource>(all[1]);
        Assert.Equal((255, true), (tag.r, tag.HideFromClient));
        // The text 2.12:00:00 means 2 days and 12 hours, so 48 + 12 = 60 hours.
        Assert.Equal(TimeSpan.FromHours(60), Assert.IsType<LeaderboardSingleton>(all[2]).PlayerLeaderboardExpireTime);
        var table = Assert.IsType<ProgressionTableResource>(all[3]);
        Assert.Equal(Comparison.GreaterThan, table.ProgressionTable![0].Requirements![0].Operator);
        var reward = Assert.IsType<RecurrentRewardResource>(all[4]);
        Assert.Equal(RecurrentTimeReference.Day, reward.RecurrentTimeReference);
        // DateTime equality compares the ticks and ignores the Kind, so this requires midnight UTC
        // to stay midnight, without a shift to local time.
        Assert.Equal(new DateTime(2024, 5, 1), reward.StartingDate);
    }

    [Theory]
    [InlineData("Id: bench", "bench.yaml")]
    [InlineData("", "bench.yaml")]
    [InlineData("- a list", "bench.yaml")]
    [InlineData(Id + "Name: a: b", "bench.yaml(2)")]
    [InlineData(Id + "Name: a\nName: b", "bench.yaml")]
    [InlineData(Id + "Cost: { Quantity: 60\nMaxCount: 1", "bench.yaml(2)")]
    [InlineData(Id + "MaxCount: many", "StructureResource/bench.yaml(2)")]
    [InlineData(Id + "Cost:\n  ResourceRef: soft", "StructureResource/bench.yaml(3)")]
    [InlineData(Id + "Nmae: Bench", "StructureResource/bench.yaml(2)")]
    public void An_invalid_file_fails_with_its_name_and_line(string text, string place)
    {
        Write("StructureResource/bench.yaml", text);

        // Strict reading is what makes the misspelt key Nmae an error.
        var error = Assert.Throws<InvalidDataException>(() => Read(refuseUnknownKeys: true));

        Assert.Contains(place, error.Message);
    }

    [Fact]
    public void Two_files_cannot_share_an_id()
    {
        Write("RoadResource/a.yaml", Id);
        Write("BrushResource/b.yaml", Id);

        // The two files differ in type and folder, so ids must be unique across all types.
        Assert.Throws<ArgumentException>(() => Read());
    }

    private List<AbstractResource> Read(bool refuseUnknownKeys = false) =>
        new CaldorResourceConverter(refuseUnknownKeys, typeof(StructureResource).Assembly).GetResource(_folder);

    private void Write(string path, string text)
    {
        // WriteAllText does not create folders. Create adds all missing levels and does nothing if
        // the folder exists.
        var file = new FileInfo(Path.Combine(_folder, path));
        file.Directory!.Create();
        File.WriteAllText(file.FullName, text);
    }
}
