/*
 * Starts a test scene whose initializer component sets up the UI from a file and opens one named
 * state. The test writes the content to a folder, loads the scenes and waits for the director to
 * report the state as open.
 */
using Korvex.Engine;
using Korvex.Quendel.Core;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Ui;

public sealed class UiTestInitializerTests
{
    [Fact]
    public void A_test_scene_opens_its_state_alone()
    {
        // The setup path is given with single and double backslashes and without an extension, yet
        // must find Resources/UiSystem/UiSetup.json.
        using var content = new ContentFolder(
            ("Page.template", "rect: fill\ncomponents: [Canvas, Korvex.Quendel.Tests.Ui.Page]"),
            ("Resources/UiSystem/UiSetup.json", """
                { "States": { "Korvex.Quendel.Tests.Ui.Town": { "VisibilityConfig": { "$type": "TimedUiStateVisibilityConfig" }, "Elements": [
                  { "Element": { "Source": { "$type": "AddressableTemplateSource", "AssetReference": "Page" } } }] } } }
                """),
            ("First.scene", "objects: []"),
            ("Second.scene", "objects: [{ name: Leftover }]"),
            ("Trial.scene", """
                objects:
                - name: Interface
                  components:
                  - { type: UiTestInitializer, _uiCamera: { at: Eye }, _uiSetupPath: 'Resources\UiSystem\\UiSetup', _initialStateName: Korvex.Quendel.Tests.Ui.Town }
                  children: [{ name: Eye, components: [{ type: Camera, _orthographic: true }] }]
                """));
        using var test = content.Open();
        Engine.Scenes.Load("Trial", SceneMode.Single);
        // Second is added after Trial so that there is a foreign object, Leftover, for the
        // initializer to clear away.
        Engine.Scenes.Load("Second", SceneMode.Additive);

        // The director must first appear in the container before it can be asked for the state, so
        // the condition tests both in that order.
        test.RunUntil(static () => QuendelContainer.TryGet<IUiDirector>(out var director) && director!.TryGetState<Town>(out _));

        Assert.Null(Find.Named("Leftover"));
        Assert.Equal("Eye", Find.First<Page>()!.Owner.Parent!.Name);
        Assert.Empty(content.Messages);
    }
}
