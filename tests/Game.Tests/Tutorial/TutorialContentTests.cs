using Korvex.Engine.Content;
using Korvex.Testing;
using Korvex.Vantor.Global.Tutorial.Authoring;
using Korvex.Vantor.Global.Tutorial.Config;
using Korvex.Vantor.Global.Tutorial.Config.TutorialSteps;

namespace Korvex.Vantor.Tests.Tutorial;

public sealed class TutorialContentTests
{
    [Fact]
    public void The_content_check_names_every_reference_that_leads_nowhere()
    {
        using var content = new ContentFolder(
            ("project.yaml", ContentFolder.Project + "\nforeignFolders: [balancing]"),
            ("Elements.asset", "type: AllUiElementsConfig\n_uiElementsList: [{ _parentId: Overlay, _uiElements: [{ _uiId: Dim, _name: Dim }] }]"),
            ("IntroConfig.asset", "type: TutorialModuleConfig\n_id: Intro\n_steps: [{ asset: First }]"),
            ("Stray.asset", "type: TutorialStep\n_id: First\n_infoPopup: [{ _elementUiId: Dim }]"),
            ("Menu.template", "children: [{ name: Start }]"),
            ("Highlight.template", """
                rect: fill
                components: [Animator, { type: TutorialAreaHighlight, _animator: { at: . }, _arrow: { at: . }, _targets: [{ Path: Menu/Start }, { Path: Menu/Stop }] }]
                """),
            ("First.asset", """
                type: TutorialStep
                _id: First
                _enterConditions: [{ _type: FinishedStep, _stepIdCondition: Zeroth }]
                _stepActions: [{ _actionType: CompleteOtherModule, _moduleId: Outro }]
                _infoBox: [{ _name: Hint, _elementUiId: Box }]
                """),
            ("balancing/standard/TutorialResource/Lessons.yaml", "Modules: [{ Name: Intro, ConfigId: { AssetId: IntoConfig } }]"));
        using var host = new TestHost();

        new ContentCheck(ContentCatalogue.Read(content.Path, content.Problems)).Run();

        string[] expected =
        [
            "the _id 'First' is empty or used twice", "listed in 0 modules", "no step 'Zeroth'", "no module 'Outro'",
            "Element Hint (Box) not found", "does not register exactly one element Dim", "listed 0 times", "no tutorial module 'IntoConfig'",
            "'Dim' is listed as InfoPopup", "target 'Menu/Stop' does not exist",
        ];
        Assert.All(expected, part => Assert.Contains(content.Messages, message => message.Contains(part)));
        Assert.DoesNotContain(content.Messages, static message => message.Contains("Menu/Start"));
    }

    [Fact]
    public void Authoring_picks_from_the_content_and_edits_the_lists()
    {
        using var host = TestHost.OfGame();
        var step = host.Load<TutorialStep>("Payment_Earned")!;
        var module = host.Load<TutorialModuleConfig>("PaymentConfig")!;
        var catalogue = TutorialUiDataProvider.GetAllElementsConfig()!;
        var oneOfEachKind = TutorialStep.GetElementValueDropdownItems().Select(static item => item.Value)
            .DistinctBy(static element => element.TutorialUiElementType).OrderBy(static element => element.TutorialUiElementType).ToList();

        oneOfEachKind.ForEach(step.AddElement);
        Assert.Equal(["Dim", "RoadTool", "Guide", "Welcome", "HintClick", "Rewards"], step.GetAllRegisteredElements().Select(static e => e.ElementUiId));
        Assert.True(step.ValidateAllLists(catalogue, out _));

        catalogue.AddNewElement();
        catalogue.AddNewElement();
        catalogue.RemoveElement(0);
        Assert.Equal(["temp id"], catalogue.UIElementsDictionary.Keys);
        Assert.Contains("Id have to be unique", Assert.Single(host.Log.Errors));
        Assert.False(step.ValidateAllLists(catalogue, out _));

        Assert.Contains(new PickListItem<string>("PaymentConfig/Payment_Earned", "Payment.Earned"), TutorialStepConditionData.GetStepIds());
        module.RemoveStep(0);
        module.UpdateData();
        Assert.DoesNotContain(TutorialStepConditionData.GetStepIds(), static item => item.Value == "Payment.Earned");
    }
}
