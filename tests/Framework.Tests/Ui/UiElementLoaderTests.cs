/*
 * Checks how UI elements are loaded from scenes and attached to the interface root. The first test
 * goes through the director of SmallUi, so loading, extraction and unloading run as they do for a
 * real state. The second calls a loader directly, with the nested Careless loader standing for one
 * that leaves its result loose.
 */
using Korvex.Engine;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.Loading;

namespace Korvex.Quendel.Tests.Ui;

public sealed class UiElementLoaderTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Elements_are_extracted_even_when_one_scene_is_loaded_twice_concurrently(bool isAddressable)
    {
        using var ui = new SmallUi();
        ui.Page.Source = isAddressable ? new AddressableSceneSource { AssetReference = "Pages" } : new SceneUiElementSource { SceneName = "Pages" };
        ui.Page.CacheStrategy = UiCacheStrategy.NotCached;
        // Listing the same definition twice makes one AddState call load the scene "Pages" twice,
        // so both loads are under way together and must still yield two separate elements.
        ui.Setup.States[typeof(Town)] = SmallUi.State(ui.Page, ui.Page);

        var elements = ui.Await(ui.Director.AddState<Town>(null)).ElementReference.Elements;
        ui.Test.Run(2);

        Assert.NotSame(elements[0], elements[1]);
        Assert.All(elements, static e => Assert.Equal(("Living", "Root"), (e.Name, e.Owner.Parent!.Name)));
        // The two sources differ in what stays loaded: an addressable scene remains, with one
        // reference object per load, while a plainly loaded scene is gone once its element has
        // been taken out.
        Assert.Equal(isAddressable ? 2 : 0, Engine.Scenes.All.Count(static s => s.Name == "Pages"));
        Assert.Equal(isAddressable ? ["PageSceneReference", "PageSceneReference"] : [], Find.All<AddressableSceneUiElementReference>().Select(static r => r.Name));

        ui.Await(ui.Director.RemoveActiveState());
        ui.Test.Run(2);
        Assert.Null(Engine.Scenes.ByName("Pages"));
        Assert.Empty(Find.All<Page>());
    }

    [Fact]
    public void An_element_is_attached_to_the_root_even_if_its_loader_does_not_do_it()
    {
        using var ui = new SmallUi();
        var loader = new Careless();
        var root = new SceneObject("Elsewhere").Transform;

        var element = ui.Await(loader.LoadElement(new UiElementDefinition { Source = new Careless.Source() }, root));

        // Careless ignores the root it is given, so the parent and the inactive state seen here
        // come from the base class, which also logs two warnings for this one load.
        Assert.Equal((root.Owner, false), (element.Owner.Parent, element.Owner.IsActive));
        Assert.Equal(2, ui.Logger.Lines.Count(static l => l.StartsWith("Warn Element loader Careless didn't")));
    }

    private sealed class Careless : UiElementLoader<Careless.Source>
    {
        protected override Task<UiElement> LoadElement(UiElementDefinition element, Transform root, Source source) =>
            Task.FromResult(new SceneObject("Loose").AddComponent<UiElement>());

        protected override void UnloadElement(UiElement element, Source source)
        {
        }

        public sealed class Source : IUiElementSource;
    }
}
