using Korvex.Engine;
using Korvex.Engine.Ui;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.UiStatesGenerated;
using Korvex.Quendel.UI.Widgets;
using Korvex.Testing;
using Korvex.Vantor.Global.Tutorial;
using Korvex.Vantor.Global.Tutorial.Ui;
using Korvex.Vantor.System.Bootstraps;
using Korvex.Vantor.System.Controllers;

namespace Korvex.Vantor.EndToEnd.Tutorial;

/// <summary>The tutorial's machinery in the real game, with small modules in place of the authored ones.</summary>
public sealed class TutorialServiceTests : IDisposable
{
    private const string TutorialId = "8a0f5c52-5f0b-4b5c-9d46-2f9f3f1f0c11";
    private const string ExitOnVote = "_exitConditions: [{ _eventType: StartVoting }]";

    private readonly DirectoryInfo _content = Directory.CreateTempSubdirectory("content-");

    public void Dispose() => _content.Delete(true);

    [Fact]
    public void A_module_is_reported_once_and_does_not_come_back()
    {
        using var game = Start($"_enterConditions: [{{ _eventType: FinishedLoadingMeta }}]\n{ExitOnVote}");

        Assert.Contains("Active Steps: A", game.Host.TypeCommand("GetActiveSteps"));
        game.Host.TypeCommand("FireTutorialEvent StartVoting");
        game.Host.TypeCommand("FireTutorialEvent StartVoting");
        game.Host.RunUntil(static () => !ExternalWork.IsPending);

        Assert.Contains("Active Steps: Empty", game.Host.TypeCommand("GetActiveSteps"));
        Assert.StartsWith($"POST tutorial/progression/{TutorialId}", Assert.Single(game.Requests, static request => request.StartsWith("POST tut")));

        game.Restart();
        game.StartAsPlayer(withTutorial: true);

        Assert.Contains("Completed Modules: M", game.Host.TypeCommand("GetCompletedModules"));
        Assert.Contains("Active Modules: Empty", game.Host.TypeCommand("GetActiveModules"));
    }

    [Fact]
    public void A_step_holds_the_menu_on_the_home_tab_and_its_exit_flags_outlast_the_aborts()
    {
        using var game = Start(
            $"{ExitOnVote}\n_enableFlagsOnEntry: GotoHome\n_disableFlagsOnExit: GotoHome\n_stepActions: [{{ _actionType: CompleteModule }}]",
            "_exitConditions: [{ _eventType: ExitVoting }]\n_enableFlagsOnAbort: 'GotoHome, SelectChallenge'");
        QuendelContainer.Get<IUiDirector>().TryGetState<MainMenuState>(out var menu);
        var service = (TutorialService)game.Require<ITutorialService>();

        game.OpenTab("Voting");
        Assert.Equal(MainMenuState.Substates.Home_Tutorial, menu!.CurrentSubstateIndex);

        service.FireTutorialEvent(TutorialEvent.StartVoting);
        game.OpenTab("Voting");

        Assert.Equal("SelectChallenge ", service.GetSetFlags());
        Assert.Equal(MainMenuState.Substates.Voting, menu.CurrentSubstateIndex);
        Assert.Equal("Scheduled Steps: Empty", service.GetScheduledSteps());
    }

    [Fact]
    public void A_fade_out_does_not_hide_the_overlay_and_the_hint_of_the_next_step()
    {
        using var game = Start(
            $$"""
            {{ExitOnVote}}
            _screenOverlays: [{ _elementUiId: Dim, _exitTransition: Fade }]
            _enterConditions: [{ _eventType: FinishedLoadingMeta }]
            """,
            """
            _enterConditions: [{ _type: FinishedStep, _stepIdCondition: A }]
            _exitConditions: [{ _eventType: ExitVoting }]
            _screenOverlays: [{ _elementUiId: Dim }]
            _infoBox: [{ _elementUiId: HintClick, _titleElementTest: Hello, _textElementLocaId: Unknown_Text }]
            """);

        game.Require<ITutorialService>().FireTutorialEvent(TutorialEvent.StartVoting);
        game.Host.Run(50);

        Assert.Equal(1, Find.First<TutorialScreenOverlay>()!.GetComponent<CanvasGroup>()!.Alpha);
        Assert.Equal("Hello *Unknown_Text*", game.Ui.TextOf("TutorialOverlay/Hint/Card"));
    }

    [Fact]
    public void Components_of_ordinary_screens_follow_the_flags_and_fire_events()
    {
        Write("Probe.template", """
            rect: fill
            components:
            - { type: SnappingScrollRect, _content: { at: Pages } }
            - { type: TutorialStopSnappingScrollRectController, _stopScrollFlags: SelectChallenge, _scrollRect: { at: . } }
            - { type: TutorialFireEventController, _eventToFire: [ExitVoting, StartVoting] }
            children:
            - { name: Tip, components: [{ type: TutorialDisableController, _disableSceneObjectFlag: "SelectChallenge, GotoHome" }] }
            - { name: Pages, rect: fill }
            """);
        using var game = Start($"{ExitOnVote}\n_enableFlagsOnEntry: SelectChallenge\n_disableFlagsOnExit: SelectChallenge");
        var probe = Templates.Instantiate(game.Host.Load<SceneObject>("Probe")!);
        var tip = probe.Children[0];
        var scrollView = probe.GetComponent<SnappingScrollRect>()!;
        foreach (var controller in probe.GetComponentsInChildren<IController>()) ContextRegistry.Register(controller);
        Assert.False(scrollView.Enabled);
        Assert.True(tip.IsActive);

        game.Require<ITutorialService>().AddFlag(TutorialBoolFlags.GotoHome);
        Assert.False(tip.IsActive);

        probe.GetComponent<TutorialFireEventController>()!.FireEvent();
        Assert.True(tip.IsActive);
        Assert.True(scrollView.Enabled);
    }

    [Fact]
    public void The_maker_previews_and_validates_steps_without_running_them()
    {
        using var game = new PlayedGame(flavour: BuildFlavour.Maker);
        game.Start();

        Assert.Contains("- Camera_Zoom - Flags (0)", game.Host.TypeCommand("PreviewTutorialStep Camera.Zoom true"));
        game.Host.RunUntil(() => game.Ui.IsVisible("Hint/Card/Picture/Wheel") && game.Ui.IsVisible("TutorialOverlay/Guide"));
        game.Host.TypeCommand("PreviewTutorialStep Camera.Zoom false");
        game.Host.RunUntil(() => !game.Ui.IsVisible("TutorialOverlay/Hint/Card") && !game.Ui.IsVisible("TutorialOverlay/Guide"));

        Assert.EndsWith("steps are valid.", game.Host.TypeCommand("ValidateTutorialSteps").Single());
        Assert.Contains("CameraConfig/Camera_Zoom: Camera.Zoom", game.Host.TypeCommand("ListTutorialIds"));
        Assert.Empty(game.Host.Log.Errors);
    }

    /// <summary>Starts with one module M, whose steps are named A, B, and so on.</summary>
    private PlayedGame Start(params string[] steps)
    {
        string source;
        using (var original = TestHost.OfGame()) source = original.Host.Services.Folders.Content;
        foreach (var file in Directory.EnumerateFiles(source, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(_content.FullName, Path.GetRelativePath(source, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }

        var ids = steps.Select(static (_, i) => (char)('A' + i)).ToList();
        foreach (var (id, fields) in ids.Zip(steps)) Write($"{id}.asset", $"type: TutorialStep\n_id: {id}\n{fields}");
        Write("MConfig.asset", $"type: TutorialModuleConfig\n_id: M\n_steps: [{string.Join(", ", ids.Select(static id => $"{{ asset: {id} }}"))}]");
        Write(
            "balancing/standard/TutorialResource/FirstTown.yaml",
            $"Id: {TutorialId}\nName: Test\nModules: [{{ Name: M, ConfigId: {{ AssetId: MConfig }} }}]");
        var game = new PlayedGame(content: _content.FullName);
        game.StartAsPlayer(withTutorial: true);
        game.WaitForMenu();
        return game;
    }

    private void Write(string path, string text) => File.WriteAllText(Path.Combine(_content.FullName, path), text);
}
