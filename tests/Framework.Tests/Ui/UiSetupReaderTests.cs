/*
 * Checks how the JSON text of a UI setup becomes an object graph. Keys and $type entries are
 * resolved to classes, $id and $ref link shared definitions, and omitted values are filled with
 * defaults. One larger text covers the accepted forms together; a set of small ones covers input
 * that must be rejected.
 */
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.Input;
using Korvex.Quendel.UI.UiSystem.Loading;
using Korvex.Quendel.UI.UiSystem.Visual;
using Newtonsoft.Json;

namespace Korvex.Quendel.Tests.Ui;

public sealed class UiSetupReaderTests
{
    [Fact]
    public void References_resolve_to_the_same_instance_and_omitted_values_use_defaults()
    {
        // The text mixes forms the reader has to accept: an unknown property, an $id inside the
        // Elements dictionary that must not be taken for a class name, and curve keys with two or
        // four numbers. The $ref entries come after the $id they point to.
        var setup = UiSetupReader.Read("""
            { "$type": "UiSetup", "$id": "1", "Unknown": 1,
              "Elements": { "$id": "2",
                "Korvex.Quendel.Tests.Ui.Page": { "$id": "page", "CacheStrategy": 2, "Source": { "$type": "SceneUiElementSource", "SceneName": "Pages" },
                  "VisibilityConfig": { "$type": "AnimatorUiElementVisibilityConfig", "Animation": { "AnimatorParameterName": "Shown", "AnimatorParameterHash": 7 } } },
                "Korvex.Quendel.Tests.Ui.Box": { "VisibilityConfig": { "$type": "CanvasGroupAlphaUiElementVisibilityConfig", "Curve": [[0, 0], [0.5, 1, 0, 0]] } } },
              "States": {
                "Korvex.Quendel.Tests.Ui.Town": { "$type": "UiStateDefinition", "$id": "town",
                  "Elements": [{ "Element": { "$ref": "page" } }, { "Element": {} }],
                  "Substates": [{ "Name": "Day", "ElementVisibilities": [1, 0] }],
                  "VisibilityConfig": { "$type": "TimedUiStateVisibilityConfig", "Duration": 0.5 } } },
              "GameAreas": { "Island": { "StatesToLoad": [{ "$ref": "town" }] }, "Meta": {} } }
            """);

        var (page, town) = (setup.Elements[typeof(Page)], setup.States[typeof(Town)]);
        // Sameness matters here, not just equal contents: a state and a game area must point at
        // the very definition held in the setup's dictionaries.
        Assert.Same(page, town.Elements[0].Element);
        Assert.Same(town, setup.GameAreas["Island"].StatesToLoad.Single());
        Assert.Empty(setup.GameAreas["Meta"].StatesToLoad);
        Assert.Equal((UiCacheStrategy.CachedForGameArea, "Pages"), (page.CacheStrategy, ((SceneUiElementSource)page.Source!).SceneName));
        // The hash of 7 in the text does not count; the expected hash is the one computed from the
        // name "Shown".
        Assert.Equal(new UiAnimation("Shown").AnimatorParameterHash, ((AnimatorUiElementVisibilityConfig)page.VisibilityConfig).Animation.AnimatorParameterHash);
        // The duration of a curve is the time of its last key, here 0.5.
        Assert.Equal(0.5f, ((CanvasGroupAlphaUiElementVisibilityConfig)setup.Elements[typeof(Box)].VisibilityConfig).Curve.Duration);
        // An empty element definition still gets a visibility config, and its entry in the state
        // defaults to Shared and Visible.
        Assert.IsType<SceneObjectUiElementVisibilityConfig>(town.Elements[1].Element.VisibilityConfig);
        Assert.Equal((UiElementReferenceType.Shared, UiVisibility.Visible), (town.Elements[1].ReferenceType, town.Elements[1].InitialVisibility));
        Assert.Equal([UiVisibility.Visible, UiVisibility.Hidden], town.Substates[0].ElementVisibilities);
        Assert.Equal((1f, 5, "UiLayer_", 10), (setup.PlaneDistanceIncrement, setup.PlaneDistanceBetweenStates, setup.LayerNamePrefix, setup.LayerCount));
        Assert.IsType<InputLockGraphicsRaycasterConfig>(setup.InputLockStrategyConfig);
    }

    /// <summary>
    /// A name outside the permitted classes is refused both as a $type and as a key of Elements.
    /// Empty text also raises a JSON exception, so a caller does not receive an empty setup from
    /// it.
    /// </summary>
    [Theory]
    [InlineData("""{ "InputLockStrategyConfig": { "$type": "System.IO.FileInfo, System.Runtime", "fileName": "/etc/passwd" } }""")]
    [InlineData("""{ "InputLockStrategyConfig": { "$type": "SmallUi" } }""")]
    [InlineData("""{ "Elements": { "SmallUi": {} } }""")]
    [InlineData("")]
    public void Only_setup_classes_are_allowed_as_type_names(string json) => Assert.ThrowsAny<JsonException>(() => UiSetupReader.Read(json));
}
