using Korvex.Engine.Assets;
using Korvex.Engine.Content;
using Korvex.Engine.Graphics;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Content;

public sealed class WriteTests
{
    private static TestHost Open(ContentFolder folder) => new(change: s => s with
    {
        Flavour = BuildFlavour.Maker,
        Scenes = null,
        Catalogue = ContentCatalogue.Read(folder.Path, folder.Problems),
    });

    [Fact]
    public void A_created_asset_loads_immediately_and_round_trips()
    {
        using var folder = new ContentFolder(("Bright.asset", "type: Theme\n_size: 3"), ("First.scene", "objects: []"));
        var written = new Notebook
        {
            Text = "{ \"a\": [1, 2] }  ",
            Lines = "first\n  second: \"'#\n",
            Number = 0.1f,
            Tint = new Color(2.5f, 0, 0.25f, 0.5f),
            Shapes = [new Circle { Radius = 2 }, new Square { Side = 3 }],
            Day = (Weekday)9,
            Way = new Curve(new(0, 1, 2, 3), new CurveKey(1, 5)),
        };
        using (var host = Open(folder))
        {
            var assets = EngineHost.Current.Assets;
            var writer = EngineHost.Current.AssetWriter!;
            written.Theme = writer.Load<Theme>("Assets/Bright.asset");
            writer.Create(written, "Assets/Maps/Map_A/Notes.asset");

            Assert.Same(written, assets.Load<Notebook>("Notes").Result);
            Assert.Equal("Assets/Maps/Map_A/Notes.asset", writer.PathOf(written));
            Assert.True(writer.Copy(Path.Combine(folder.Path, "Maps/Map_A/Notes.asset"), "Assets/Maps/Copy.asset"));
            writer.SetAddress(writer.IdOf("Assets/Maps/Copy.asset"), "Other notes");
            Assert.False(writer.Copy("Assets/../../etc/hostname", "Assets/Maps/x.txt"));
        }

        using (Open(folder))
        {
            var read = EngineHost.Current.AssetWriter!.Load<Notebook>("Assets/Maps/Copy.asset")!;
            Assert.Empty(folder.Messages);
            Assert.Equal((written.Text, written.Lines, written.Number, written.Tint, written.Day), (read.Text, read.Lines, read.Number, read.Tint, read.Day));
            Assert.Equal((2, 3), (((Circle)read.Shapes[0]).Radius, ((Square)read.Shapes[1]).Side));
            Assert.Equal(written.Way.Evaluate(0.3f), read.Way.Evaluate(0.3f));
            Assert.Equal(3, read.Theme!.Size);
            Assert.Same(read, EngineHost.Current.Assets.Load<Notebook>("Other notes").Result);
        }
    }

    [Fact]
    public void A_saved_asset_is_still_found_by_its_address_and_labels()
    {
        using var folder = new ContentFolder(("Bright.asset", "address: Day\nlabels: [Themes, \"7\"]\ntype: Theme\n_size: 3"), ("First.scene", "objects: []"));
        using (Open(folder))
        {
            var writer = EngineHost.Current.AssetWriter!;
            writer.Save(writer.Load<Theme>("Assets/Bright.asset")!);
            writer.Refresh();
            writer.Create(new Theme(), "Assets/Bright.asset");
        }

        using (Open(folder))
        {
            var catalogue = EngineHost.Current.Services.Catalogue;
            foreach (var key in new[] { "Day", "Themes", "7" }) Assert.Equal("Bright", Assert.Single(catalogue.Find(key)).Name);
        }
    }

    [Fact]
    public void Writing_a_file_anew_keeps_its_comments_but_not_the_note_of_a_tool()
    {
        using var folder = new ContentFolder(("First.scene", "objects: []"), ("Notes.asset", """
            # by Ada
            type: Notebook
            # From here on written by tools/NoteMaker.
            Text: "# no comment"   # but this
            Shapes:
              # the second shape
              - { type: Circle, Radius: 2 }  # round
            # last
            """));
        using var host = Open(folder);
        var writer = EngineHost.Current.AssetWriter!;
        var notes = writer.Load<Notebook>("Assets/Notes.asset")!;

        for (var i = 0; i < 2; i++)
        {
            notes.Number++;
            writer.Save(notes);
        }

        var lines = File.ReadAllLines(Path.Combine(folder.Path, "Notes.asset"));
        Assert.Equal("# by Ada", lines[0]);
        Assert.Contains("Text: '# no comment'  # but this", lines);
        var comment = Array.IndexOf(lines, "# the second shape");
        Assert.StartsWith("- type:", lines[comment + 1]);
        Assert.EndsWith("Circle  # round", lines[comment + 1]);
        Assert.Equal("# last", lines[^1]);
        Assert.Equal(6, string.Concat(lines).Count(static letter => letter == '#'));
    }

    [Fact]
    public void A_file_with_a_comment_before_its_first_field_can_be_saved()
    {
        using var folder = new ContentFolder(("First.scene", "objects: []"), ("Notes.asset", "--- # by Ada\ntype: Notebook"));
        using var host = Open(folder);
        var writer = EngineHost.Current.AssetWriter!;

        writer.Save(writer.Load<Notebook>("Assets/Notes.asset")!);

        Assert.EndsWith("Notebook  # by Ada", File.ReadAllLines(Path.Combine(folder.Path, "Notes.asset"))[0]);
    }

    [Fact]
    public void A_line_break_alone_round_trips()
    {
        using var folder = new ContentFolder(("First.scene", "objects: []"));
        using (Open(folder)) EngineHost.Current.AssetWriter!.Create(new Notebook { Text = "\n" }, "Assets/Notes.asset");

        using var host = Open(folder);
        Assert.Equal("\n", EngineHost.Current.AssetWriter!.Load<Notebook>("Assets/Notes.asset")!.Text);
    }

    [Fact]
    public void An_edited_file_is_hot_reloaded_into_the_existing_instance()
    {
        using var folder = new ContentFolder(("Bright.asset", "type: Theme\n_size: 3"), ("First.scene", "objects: []"));
        using var host = Open(folder);
        using var watch = new ContentWatch(EngineHost.Current);
        var theme = EngineHost.Current.AssetWriter!.Load<Theme>("Assets/Bright.asset")!;

        folder.Write("Bright.asset", "type: Theme\n_size: 4");
        host.RunUntil(() => theme.Changes == 1, limit: 1e6f);
        folder.Write("Bright.asset", "type: Theme\n_size: [");
        host.RunUntil(() => folder.Problems.All.Count == 1, limit: 1e6f);

        Assert.Equal((4, 1), (theme.Size, theme.Changes));
    }

    [Fact]
    public void A_file_that_failed_to_load_is_read_again_once_it_was_edited()
    {
        using var folder = new ContentFolder(("Bright.asset", "type: Theme\n_size: ["), ("First.scene", "objects: []"));
        using var host = Open(folder);
        using var watch = new ContentWatch(EngineHost.Current);
        var writer = EngineHost.Current.AssetWriter!;
        Assert.Null(writer.Load<Theme>("Assets/Bright.asset"));

        folder.Write("Bright.asset", "type: Theme\n_size: 4");

        host.RunUntil(() => writer.Load<Theme>("Assets/Bright.asset") is { Size: 4 }, limit: 1e6f);
    }

    private sealed class Notebook : DataAsset
    {
        [Authored] public string Text = "";
        [Authored] public string Lines = "";
        [Authored] public float Number;
        [Authored] public Color Tint;
        [Authored] public List<Shape> Shapes = [];
        [Authored] public Weekday Day;
        [Authored] public Curve Way = new();
        [Authored] public Theme? Theme;
    }
}
