using Korvex.Engine.Content;
using Korvex.Testing;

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
            ("Stray.asset", "type: TutorialStep\n_id: First"),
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
        ];
        Assert.All(expected, part => Assert.Contains(content.Messages, message => message.Contains(part)));
    }
}
