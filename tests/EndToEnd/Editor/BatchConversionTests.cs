using System.Text.RegularExpressions;
using Korvex.Engine;
using Korvex.Vantor.ScenarioEditor.Data;
using Korvex.Vantor.ScenarioEditor.Persistence;
using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Vantor.EndToEnd.Editor;

public sealed class BatchConversionTests : IDisposable
{
    private readonly MakerSession _maker = new();

    private static ScenarioEditorChallengeConverter Converter => Find.First<ScenarioEditorChallengeConverter>()!;

    public void Dispose() => _maker.Dispose();

    [Fact]
    public void Selected_challenges_get_their_layers_rebuilt_and_a_missing_file_affects_no_other()
    {
        _maker.Open("Harbour");
        _maker.EnterName("SaveAs", "Skipped");
        _maker.Open("Harbour");
        _maker.Ui.Press("FilePanel/Save");
        var harbour = File.ReadAllText(PathOf("Harbour"));
        var skipped = WithoutChallengeLayer(PathOf("Harbour", "Skipped"));
        Assert.NotEqual(harbour, WithoutChallengeLayer(PathOf("Harbour")));

        _maker.Ui.Press("FilePanel/Convert");
        foreach (var row in new[] { "Harbour", "Harbour_Skipped", "Hilltop", "Meadow" }) _maker.Ui.Press($"List/Content/{row}/Switch");
        File.Delete(PathOf("Meadow"));
        Convert();

        Assert.Equal(["Harbour Master", "Hilltop Master", "Meadow Master"], Started());
        Assert.Equal(harbour, File.ReadAllText(PathOf("Harbour")));
        Assert.Equal(skipped, File.ReadAllText(PathOf("Harbour", "Skipped")));
        Assert.False(File.Exists(PathOf("Meadow")));
        Assert.Equal("Converted", _maker.Ui.TextOf("Hilltop_Master/Status"));
        Assert.StartsWith("Failed", _maker.Ui.TextOf("Meadow_Master/Status"));
        Assert.Equal("Hilltop", DataReaders.Cache.Require<ScenarioEditorDataReader>().GetCurrentLoadedMapName());
        Assert.Contains("not found", Assert.Single(_maker.Host.Log.Errors));

        Converter.ConvertNextChallenges();
        Assert.Equal(3, Started().Count);
        _maker.Ui.Press("List/Content/Hilltop/Switch");
        _maker.Ui.Press("Convert/Card/Reset");
        Convert();
        Assert.Equal(["Harbour Master", "Meadow Master"], Started()[3..]);
    }

    /// <summary>Empties a derived layer in the file and returns the new text.</summary>
    private static string WithoutChallengeLayer(string path)
    {
        var text = Regex.Replace(File.ReadAllText(path), @"^_challengeContentJson:.*\n(?:[ ].*\n)*", "", RegexOptions.Multiline);
        File.WriteAllText(path, text);
        return text;
    }

    private string PathOf(string map, string challenge = "Master") => _maker.PathOf($"Map_{map}/Challenge_{map}_{challenge}.asset");

    private void Convert()
    {
        _maker.Ui.Press("Convert/Card/Ok");
        _maker.Host.RunUntil(static () => Converter.Current is null);
        _maker.WaitForEditor();
    }

    private List<string> Started() =>
        [.. _maker.Host.Log.Lines.Select(static line => Regex.Match(line.Text, @"Converting (\w+ \w+)\.\.\.")).Where(static match => match.Success).Select(static match => match.Groups[1].Value)];
}
