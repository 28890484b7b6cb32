/*
 * Runs the content check on a small but complete setup and verifies the message for one defect at
 * a time. Motion, Panel and Setup form a valid baseline of animator, template and setup; each
 * theory row changes one piece of text in it. The classes at the end give the check real state
 * types whose element properties and substate constants the setup is compared with.
 */
using Korvex.Engine.Content;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Ui;

public sealed class UiSetupRuleTests
{
    /// <summary>
    /// The parameter names, their types and the Hidden and Visible tags are what the animator
    /// visibility config relies on, since changing one of them leads to a reported fault.
    /// </summary>
    private const string Motion = """
        parameters: { Visible: bool, SetVisible: trigger, SetHidden: trigger }
        layers: { Base: { states: { Away: { tag: Hidden }, There: { tag: Visible } } } }
        """;

    private const string Panel = """
        rect: fill
        components: [Canvas, { type: Animator, _controller: { asset: Motion } }, Sign]
        """;

    private const string Setup = """
        { "Elements": { "Sign": { "$id": "1", "Source": { "$type": "AddressableTemplateSource", "AssetReference": "Panel" },
            "VisibilityConfig": { "$type": "AnimatorUiElementVisibilityConfig" } } },
          "States": { "Signpost": { "VisibilityConfig": { "$type": "TimedUiStateVisibilityConfig" },
            "Elements": [{ "Element": { "$ref": "1" } }], "Substates": [{ "Name": "Day", "ElementVisibilities": [1] }] } } }
        """;

    [Theory]
    [InlineData("", "", "")]
    [InlineData("tag: Visible", "tag: Open", "Sign: animator 'Motion' has no state tagged 'Visible' on layer 0")]
    [InlineData("SetHidden: trigger", "SetHidden: bool", "Sign: animator 'Motion' has no Trigger 'SetHidden'")]
    [InlineData("_controller: { asset: Motion }", "enabled: true", "Sign: it has no animator that could show it")]
    [InlineData("[Canvas, ", "[", "Sign: the element in 'Panel' needs a canvas")]
    [InlineData(", Sign]", "]", "Sign: there is no such element in 'Panel'")]
    [InlineData("\"VisibilityConfig\": { \"$type\": \"TimedUiStateVisibilityConfig\" },", "", "Signpost: it needs a VisibilityConfig")]
    [InlineData("\"Elements\": [{ \"Element\": { \"$ref\": \"1\" } }],", "", "Signpost: its elements must be Sign")]
    [InlineData("\"Day\"", "\"Night\"", "Signpost: its substates must be Day")]
    [InlineData("\"Signpost\"", "\"Milestone\"", "Milestone: its class needs a nested class Substates with a constant for each substate")]
    [InlineData("[1]", "[]", "Signpost: substate Day must list 0 or 1 for each of the 1 elements")]
    public void A_setup_that_would_lock_or_break_a_screen_is_reported(string from, string to, string fault)
    {
        // The guard is needed because string.Replace throws on an empty search text. The
        // replacement runs over all three texts, so a search text should occur just in the one it
        // is meant to change.
        string Change(string text) => from == "" ? text : text.Replace(from, to);
        using var content = new ContentFolder(
            ("Motion.animator", Change(Motion)), ("Panel.template", Change(Panel)), ("Resources/UiSystem/UiSetup.json", Change(Setup)),
            ("First.scene", "objects: []"), ("Second.scene", "objects: []"));
        using var test = new TestHost();

        new ContentCheck(ContentCatalogue.Read(content.Path, content.Problems)).Run();

        // Comparing the whole list also rules out follow-on messages. The fault is placed at the
        // start of the setup file even when the animator or template was the text that changed.
        Assert.Equal(fault == "" ? [] : ["content/Resources/UiSystem/UiSetup.json(1,1): " + fault], content.Messages);
    }
}

/// <summary>
/// The property name and type supply the element list that the check expects, as in "its elements
/// must be Sign".
/// </summary>
public sealed class SignpostElements : UiElementReference
{
    public Sign? Sign { get; set; }
}

/// <summary>
/// Shares its elements with Signpost but has no nested Substates class, so renaming the state in
/// the setup leads to that one fault.
/// </summary>
public sealed class Milestone : UiState<SignpostElements, UiPopulationParams>
{
    protected override void Populate()
    {
    }
}

public sealed class Signpost : UiState<SignpostElements, UiPopulationParams>
{
    protected override void Populate()
    {
    }

    /// <summary>
    /// The constant's name must match the substate name in the setup; the value 0 is also its
    /// position in that list.
    /// </summary>
    public static class Substates
    {
        public const int Day = 0;
    }
}
