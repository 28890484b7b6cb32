using Korvex.Engine;
using Korvex.Engine.Input;
using Korvex.Engine.Testing;
using Korvex.Engine.Ui;
using Korvex.Vantor.Core.BuildInventory.DisplayElements;
using Korvex.Vantor.ScenarioEditor.UI;
using Korvex.Vantor.ScenarioEditor.UI.FilePanel;
using Korvex.Vantor.Startup;
using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Testing.Game;

/// <summary>The maker program in its scenario editor, on a scratch copy of the content, operated through its screen.</summary>
public sealed class MakerSession : IDisposable
{
    private readonly DirectoryInfo _content = Directory.CreateTempSubdirectory("content-");
    private bool _isEditing = true;

    public MakerSession()
    {
        CopyContent(Content);
        Game = new PlayedGame(content: Content, flavour: BuildFlavour.Maker);
        StartSettings.Area = null;
        WaitForEditor();
        Host.RunUntil(static () => Find.First<LoadingProgressController>() is null);
        Board = TestBoard.InRunningArea(Game);
    }

    public string Content => _content.FullName;

    public PlayedGame Game { get; }

    /// <summary>Moves the mouse in ground coordinates.</summary>
    public TestBoard Board { get; }

    public TestHost Host => Game.Host;

    public IUiDriver Ui => Game.Ui;

    /// <summary>Copies the checkout's content into a folder that the editor may write to.</summary>
    public static void CopyContent(string target)
    {
        var source = DataFolders.FindContent();
        foreach (var file in Directory.EnumerateFiles(source, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(target, Path.GetRelativePath(source, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    /// <summary>The full path of a file or folder below <c>Scenarios</c>.</summary>
    public string PathOf(string name) => Path.Combine(Content, "Scenarios", name);

    /// <summary>Runs until the editor area has loaded and its land is built.</summary>
    public void WaitForEditor()
    {
        Host.RunUntil(static () => Find.First<ScenarioEditorUIMain>() is { IsReady: true });
        Host.Run(5);
    }

    public static void Select(Dropdown list, string name) =>
        list.Value = list.Options.ToList().IndexOf(name) is >= 0 and var index ? index : throw new InvalidOperationException($"'{name}' is not offered.");

    /// <summary>Types a name into a popup, which is opened first if necessary, and confirms it.</summary>
    /// <param name="popup">NewMap, NewChallenge or SaveAs.</param>
    /// <param name="name">Replaces the field's text.</param>
    public void EnterName(string popup, string name)
    {
        if (!Ui.IsVisible($"Popups/{popup}")) Ui.Press($"FilePanel/{popup}");
        Find.First<ScenarioEditorNamePopup>()!.Owner.GetComponentInChildren<TextField>()!.Text = name;
        Ui.Press($"Popups/{popup}/Card/Ok");
        WaitForEditor();
    }

    public void Open(string map, string challenge = "Master")
    {
        Ui.Press("FilePanel/OpenMap");
        var lists = Find.First<ScenarioEditorOpenMapPopup>()!.Owner.GetComponentsInChildren<Dropdown>();
        Select(lists[0], map);
        Select(lists[1], challenge);
        Ui.Press("Popups/OpenMap/Card/Ok");
        WaitForEditor();
    }

    public void PressKey(Key key)
    {
        Host.Input.Hold(key);
        Host.Run();
        Host.Input.Release(key);
        Host.Run(2);
    }

    /// <summary>Clicks the visible inventory tile with this label.</summary>
    public void Choose(string label)
    {
        Host.Run(3);
        var tile = Tiles().Single(candidate => LabelOf(candidate) == label).Owner;
        var name = tile.Name;
        tile.Name = "ChosenTile";
        Ui.Press("ChosenTile");
        tile.Name = name;
        Host.Run(5);
    }

    /// <summary>The labels of the visible inventory tiles, or of the selected ones.</summary>
    public List<string> Offered(bool onlySelected = false)
    {
        Host.Run(3);
        return [.. Tiles().Where(tile => tile.IsOn || !onlySelected).Select(LabelOf)];
    }

    /// <summary>Quits the editor and keeps the content, so that the game can be started on it.</summary>
    public void Quit()
    {
        if (_isEditing) Game.Dispose();
        _isEditing = false;
    }

    public void Dispose()
    {
        Quit();
        _content.Delete(recursive: true);
    }

    /// <summary>Top row first; the list recycles its rows in any order.</summary>
    private static IEnumerable<Toggle> Tiles() =>
        Find.First<OptimizedBuildInventoryGridDisplay>()!.ContentParent.GetComponentsInChildren<Toggle>().OrderByDescending(static tile => tile.Transform.Position.Y);

    private static string LabelOf(Toggle tile) => tile.Owner.GetComponentInChildren<Label>()!.Text;
}
