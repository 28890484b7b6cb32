using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Nimbral;
using Korvex.Nimbral.SchedulingEditor;
using Korvex.Vantor.Startup;
using Korvex.Vantor.System.Bootstraps;
using Nimbral.Common.Exceptions;

namespace Korvex.Vantor.EndToEnd.DevTools;

/// <summary>The schedule editor's screen against the real backend.</summary>
public sealed class ScheduleEditorTests : IDisposable
{
    private const long Day = 86_400_000;

    private PlayedGame _game = null!;

    private IUiDriver Ui => _game.Ui;

    private static SchedulingEditor Editor => Find.First<SchedulingEditor>()!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void An_event_is_prepared_pushed_once_and_archived()
    {
        Open();
        var stored = Editor.Entities.Count;
        AddLocally("  ");
        Field("Date").Text = "31/02/2030";
        AddLocally("Bad date");
        Assert.Contains("dd/MM/yyyy", Ui.TextOf("Form/Error"));
        Assert.Equal(stored, Editor.Entities.Count);

        Field("Date").Text = "01/06/2030";
        Field("Time").Text = "09:30";
        AddLocally("Spring");
        var local = Entity("Spring").ScheduleEventDto;
        var start = local.PreviewDate;
        Assert.Equal([start, start + Day, start + 2 * Day, start + 9 * Day], [.. local.Phases!.Phases!, local.EndDate, local.PostviewDate]);
        Assert.Equal("01/06/2030 09:30", Ui.TextOf($"{Row("Spring")}/Submission"));
        Assert.Equal("Not started", Ui.TextOf($"{Row("Spring")}/State"));

        Refuse("POST");
        Ui.Press($"{Row("Spring")}/Push");
        _game.Host.RunUntil(() => Ui.TextOf("Events/Error").StartsWith("Failed to submit", StringComparison.Ordinal));

        var answer = new TaskCompletionSource();
        _game.Faults.Delay("POST", "scheduling", answer.Task);
        Ui.Press($"{Row("Spring")}/Push");
        Ui.Press("Events/PushLocal");
        Ui.Press("Events/PushLocal");
        answer.SetResult();
        _game.Host.RunUntil(static () => !Entity("Spring").Local);

        Refuse("PUT");
        Ui.Press($"{Row("Spring")}/Archived");
        _game.Host.RunUntil(() => Ui.TextOf("Events/Error").StartsWith("Failed to Archive", StringComparison.Ordinal));
        Assert.Equal("Not started", Ui.TextOf($"{Row("Spring")}/State"));
        Ui.Press($"{Row("Spring")}/Archived");
        _game.Host.RunUntil(static () => Editor.Entities[^1] is { InputEnabled: true, ScheduleEventDto: { Name: "Spring", Archived: true } });

        AddLocally("Deleted");
        Ui.Press($"{Row("Deleted")}/Delete");
        Assert.Equal(stored + 1, Editor.Entities.Count);
        AddLocally("Dropped");
        Ui.Press("Events/Refresh");
        _game.Host.RunUntil(static () => !Editor.Entities.Any(static entity => entity.Local));
        Assert.Equal(stored + 1, Editor.Entities.Count);
        Assert.True(Entity("Spring").ScheduleEventDto.Archived);
        Assert.Single(_game.Requests, "POST scheduling 200");
    }

    [Fact]
    public void The_headers_sort_and_a_recurring_batch_overlaps()
    {
        Open();
        Assert.Equal([6, 5, 4, 3, 2], Editor.Entities.Select(static entity => entity.ScheduleEventDto.ScheduleVisibilityIndex()).Distinct());

        Assert.Throws<ArgumentOutOfRangeException>(static () => Editor.ScheduleRecurrentChallenges(0, 3));
        Editor.ScheduleRecurrentChallenges(24, 3);
        Assert.Equal(15, Editor.Entities.Count(static entity => entity.Local));
        Assert.Equal(Entity("Recurrent_1_Valley").ScheduleEventDto.PhaseStart(1), Entity("Recurrent_2_Hilltop").ScheduleEventDto.StartDate);

        (string Header, Func<ScheduleEditorEntity, IComparable?> Key)[] columns =
        [
            ("Id", static entity => entity.ScheduleEventDto.Id),
            ("Name", static entity => entity.ScheduleEventDto.Name[0]),
            ("Preview", static entity => entity.ScheduleEventDto.PreviewDate),
            ("Voting", static entity => entity.ScheduleEventDto.PhaseStart(1)),
            ("Submission", static entity => entity.ScheduleEventDto.StartDate),
            ("End", static entity => entity.ScheduleEventDto.EndDate),
        ];
        foreach (var (header, key) in columns)
        {
            Ui.Press($"Headers/{header}");
            Assert.Equal(Editor.Entities.Select(key).Order(), Editor.Entities.Select(key));
        }

        Assert.Equal("21/04/2020 16:00", Ui.TextOf($"{Row("Recurrent_0_Harbour")}/Preview"));
        Assert.Empty(_game.Host.Log.Errors);
    }

    [Fact]
    public void A_failed_listing_can_be_retried()
    {
        Create(BuildFlavour.Development);
        Refuse("GET");
        WaitForScene();
        _game.Host.RunUntil(() => Ui.IsVisible("Status/Failed/Retry"));

        Ui.Press("Status/Failed/Retry");

        _game.Host.RunUntil(static () => Editor.Entities.Count > 0);
        Assert.False(Ui.IsVisible("Status/Failed/Retry"));
    }

    [Fact]
    public void The_release_program_drops_the_screen_even_when_given_its_scene()
    {
        Create(BuildFlavour.Release);
        WaitForScene();

        Assert.Empty(Find.All<SchedulingEditor>(includePersistent: true));
        Assert.DoesNotContain("GET scheduling 200", _game.Requests);
    }

    private static ScheduleEditorEntity Entity(string name) => Editor.Entities.Single(entity => entity.ScheduleEventDto.Name == name);

    private static TextField Field(string name) => Editor.Owner.FindChild($"Form/{name}")!.GetComponent<TextField>()!;

    private void Create(BuildFlavour flavour)
    {
        _game = new PlayedGame(flavour: flavour, startTime: new DateTimeOffset(2030, 5, 6, 12, 1, 0, TimeSpan.Zero));
        (StartSettings.Area, StartSettings.Scene) = (GameArea.EmptyScene, "ScheduleEditor");
    }

    private void WaitForScene() => _game.Host.RunUntil(static () =>
        Find.First<LoadingProgressController>() is null && PlayedGame.IsReady<Quendel.UI.UiSystem.UiStatesGenerated.DevelopmentUI>());

    private void Open()
    {
        Create(BuildFlavour.Development);
        WaitForScene();
        _game.Host.RunUntil(static () => Editor.Entities.Count > 0);
    }

    private void Refuse(string method) => _game.Faults.Refuse(method, "scheduling", KnownErrors.General.InvalidInput("refused"));

    private void AddLocally(string name)
    {
        Field("Name").Text = name;
        Ui.Press("Form/Create");
    }

    /// <summary>Gives the event's row a name of its own and returns it.</summary>
    private string Row(string eventName)
    {
        _game.Host.Run(2);
        foreach (var row in Editor.GetComponentsInChildren<ScheduleEventTemplate>()) row.Name = row.Entity.ScheduleEventDto.Name;
        return $"Content/{eventName}";
    }
}
