/*
 * Loads small projects written as text and checks the objects, assets and messages that come out.
 * Each test puts its files into a ContentFolder, opens a host on it and then looks up objects
 * through Find or assets through the host's Assets. Some tests demand that no message appears;
 * others plant a mistake and check both its report and that the rest of the content still loads.
 * Paints and Fragile are asset types that the files refer to by class name.
 */
using System.Numerics;
using Korvex.Engine.Assets;
using Korvex.Engine.Graphics;
using Korvex.Engine.Physics;
using Korvex.Engine.Ui;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Content;

public sealed class ContentTests
{
    /// <summary>
    /// Root and child both carry a Light, so a reference has to pick the right one by its path:
    /// Lamp gives the root's, Lamp/Bulb the child's.
    /// </summary>
    private const string Lamp = """
        name: Lamp
        layer: Props
        components: [Light]
        children:
        - name: Bulb
          position: [0, 2, 0]
          components: [Light]
        """;

    /// <summary>
    /// Desk stands before Corner, so its references point at objects further down in the file. They
    /// can be filled just when the whole scene has been built, and hooks have to wait until then.
    /// </summary>
    [Fact]
    public void A_scene_fills_every_kind_of_field_before_the_first_hook_runs()
    {
        using var folder = new ContentFolder(
            ("Lamp.template", Lamp),
            ("Dark.asset", "type: Theme\n_size: 3\n_parent: { asset: Bright }"),
            ("Bright.asset", "type: Theme\n_parent: { asset: Dark }"),
            ("First.scene", """
                objects:
                - name: Desk
                  tag: Door
                  position: [1, 2, 3]
                  components:
                  - type: Sample
                    _part: { at: /Corner/Lamp/Bulb }
                    _oldTitle: "7"
                    _color: "#FF0000"
                    _offset: [1, 0.5, -2]
                    _turn: [0, 90, 0]
                    _fade: [[0, 0], [1, 4, 0, 0]]
                    _shapes: [{ type: Circle, Radius: 2 }, { type: Square, Side: 3 }]
                    _day: 12
                    _prices: { tree: 1.5 }
                    _limits: { Most: 4 }
                    _last: { at: ../Corner/Last }
                    _anyLight: { at: /Corner/Lamp }
                    _theme: { asset: Dark }
                    _later: { asset: Lamp }
                    _mask: [Props, Terrain]
                - name: Corner
                  children:
                  - template: Lamp
                    set: { Bulb.position: [0, 5, 0], Bulb.active: false }
                  - name: Last
                    active: false
                """));
        using var host = folder.Open();

        Assert.Empty(folder.Messages);
        var sample = Find.First<Sample>()!;
        var lamp = Find.Named("Lamp")!;
        // Recorded by the sample's own hook, which shows that Lamp, written later in the file,
        // already existed at that time.
        Assert.Same(lamp, sample.SeenWhenCreated);
        Assert.Same(lamp.FindChild("Bulb"), sample.Part!.Owner);
        // The scene's set overrides the [0, 2, 0] of the template. Bulb is also switched off
        // there, and the reference still finds it.
        Assert.Equal(new Vector3(0, 5, 0), sample.Part.Transform.LocalPosition);
        Assert.Equal(("7", 7, new Color(1, 0, 0), new Vector3(1, 0.5f, -2)), (sample.Title, sample.Count, sample.Color, sample.Offset));
        // Rotations are written in degrees: 90 around Y turns the Z axis onto X.
        Assert.Equal(1, Vector3.Transform(Vector3.UnitZ, sample.Turn).X, 5);
        Assert.Equal(4, sample.Fade!.Evaluate(1));
        Assert.Equal((2, 3), (((Circle)sample.Shapes[0]).Radius, ((Square)sample.Shapes[1]).Side));
        // Least is not written in the file, so it keeps its default of 1 beside the Most that is.
        Assert.Equal((12, 1.5f, 1, 4), ((int)sample.Day, sample.Prices["tree"], sample.Limits.Least, sample.Limits.Most));
        Assert.Equal("Last", sample.Last!.Name);
        Assert.Same(lamp.GetComponent<Light>(), sample.AnyLight);
        // Dark and Bright name each other as parent. Two steps up must lead back to the same
        // object, and Reads shows that the circle did not cause a second read.
        Assert.Same(sample.Theme, sample.Theme!.Parent!.Parent);
        Assert.Equal((3, 1), (sample.Theme.Size, sample.Theme.Reads));
        // The result is used without running a frame, which works because the scene has already
        // loaded Lamp.
        Assert.Same(lamp.Name, EngineHost.Current.Assets.Load<SceneObject>(sample.Later).Result!.Name);
        // Layer names become bits: Props is layer 12, as the next check confirms, and Terrain
        // comes from its constant.
        Assert.Equal((1 << 12) | (1 << Layers.Terrain), sample.Mask);
        Assert.Equal((12, "Door"), (lamp.Layer, sample.Owner.Tag));
    }

    /// <summary>
    /// Authored calls name a method as text, optionally with a target path and a fixed value. A
    /// call without a value receives the event's own argument if its method takes one, as Switch
    /// does, while Blink is called without any.
    /// </summary>
    [Fact]
    public void Authored_calls_run_in_order_with_their_values_and_before_listeners()
    {
        using var folder = new ContentFolder(("First.scene", """
            objects:
            - name: Panel
              components:
              - Light
              - type: Sample
                _pressed:
                - { call: Light.Blink }
                - { at: ., call: Say, with: hello }
                - { call: Light.Say, with: 3 }
                - { call: Light.Say, with: null }
                - { at: /Other, call: SetActive, with: false }
                _toggled:
                - { call: Light.Switch }
                - { call: Light.Blink }
                - { at: /Other, call: SetActive }
            - name: Other
            """));
        using var host = folder.Open();
        var light = Find.First<Light>()!;
        var sample = Find.First<Sample>()!;
        var other = Find.Named("Other")!;
        // Added in code, so it must come after the authored calls to the light, as the expected
        // order shows.
        sample.Pressed.AddListener(() => light.Calls.Add("listener"));

        sample.Pressed.Invoke();
        Assert.False(other.IsActive);
        // No value is written for SetActive here, so it receives true from the event and undoes
        // the false of the first event.
        sample.Toggled.Invoke(true);

        Assert.Empty(folder.Messages);
        Assert.True(other.IsActive);
        Assert.Equal(["blink", "say hello", "say 3", "say ", "listener", "switch True", "blink"], light.Calls);
        // The copy's calls must reach the copy's own Light. An empty list on the original also
        // shows that the listener added above was not copied, since it writes to this light.
        light.Calls.Clear();
        Templates.Instantiate(sample).Pressed.Invoke();
        Assert.Empty(light.Calls);
    }

    [Theory]
    [InlineData("- { name: A, components: [{ type: Sample, _cuont: 1 }] }", "(2,43): Sample has no field '_cuont'")]
    [InlineData("- { name: A, components: [{ type: Sample, _count: many }] }", "(2,51): 'many' is not a valid Int32")]
    [InlineData("- { name: A, components: [Smaple] }", "(2,27): there is no Component named 'Smaple'")]
    [InlineData("- { name: A, components: [{ type: Sample, _last: { at: ../B } }] }", "(2,56): '../B' not found: there is no B")]
    [InlineData("- { name: A, components: [{ type: Sample, _last: { at: C } }], children: [{ name: C }, { name: C }] }", "(2,56): 'C' is ambiguous: there are two objects named C")]
    [InlineData("- { name: A, components: [{ type: Sample, _part: { at: . } }] }", "(2,56): A has no Light")]
    [InlineData("- { name: A, components: [{ type: Sample, _theme: { asset: Nowhere } }] }", "(2,60): there is no asset 'Nowhere'")]
    [InlineData("- { name: A, components: [{ type: Sample, _theme: { asset: Lamp } }] }", "(2,60): 'Lamp' is not a Theme")]
    [InlineData("- { name: A, components: [Light, { type: Sample, _pressed: [{ call: Light.Hidden }] }] }", "(2,69): Light has no public method 'Hidden' that takes nothing")]
    [InlineData("- { name: A, components: [Light, { type: Sample, _pressed: [{ call: Light.Switch }] }] }", "(2,69): Light has no public method 'Switch' that takes nothing")]
    [InlineData("- { name: A, layer: Sky, tag: Gate }", "(2,21): the project has no layer 'Sky'", "(2,31): the project has no tag 'Gate'")]
    [InlineData("- { name: A, colour: red }", "(2,14): an object has no 'colour'")]
    [InlineData("- { template: Lamp, set: { Blub.active: false } }", "(2,28): 'Blub' not found: there is no Blub")]
    [InlineData("- { name: A", "(3,1): invalid YAML")]
    [InlineData("- { name: A\nversion: 1", "(3,1): invalid YAML: a bracket is not closed")]
    public void An_error_is_reported_with_its_location_and_the_rest_still_loads(string line, params string[] messages)
    {
        using var folder = new ContentFolder(("Lamp.template", Lamp), ("First.scene", $"objects:\n{line}\n"));
        using var host = folder.Open();

        // Compared first because Zip stops at the shorter list and would pass over missing or
        // extra messages.
        Assert.Equal(messages.Length, folder.Messages.Count());
        foreach (var (expected, actual) in messages.Zip(folder.Messages)) Assert.StartsWith("content/First.scene" + expected, actual);
        // The object has to load in spite of its error, except in the two cases with an unclosed
        // bracket, which are the ones that start with this name and do not end in a brace.
        if (!line.StartsWith("- { name: A") || line.EndsWith('}')) Assert.Single(Scenes.Active.Roots);
    }

    /// <summary>
    /// The bracket is left open in the header, which is read for the labels when the catalogue is
    /// built, so the failure comes before any asset is asked for.
    /// </summary>
    [Fact]
    public void An_unclosed_bracket_in_one_file_does_not_keep_the_others_from_loading()
    {
        using var folder = new ContentFolder(("Bright.asset", "labels: [Themes\ntype: Theme"), ("First.scene", "objects: [{ name: A }]"));
        using var host = folder.Open();

        Assert.Single(Scenes.Active.Roots);
    }

    /// <summary>
    /// Palette names work in components, SVG files and rich text alike, and a style fills several
    /// fields of a component at once. Misspelt names in either are reported where they stand.
    /// </summary>
    [Fact]
    public void Colours_and_styles_are_named_once_for_the_project()
    {
        using var folder = new ContentFolder(
            ("project.yaml", ContentFolder.Project + "\npalette: Paints\nstyles: { Loud: { _color: Alarm, _count: 9 } }"),
            ("Paints.asset", "type: Paints\n_colors: { Alarm: \"#C8472D\", Shade: \"#26343B94\" }"),
            ("Mark.svg", """
                <svg xmlns="http://www.w3.org/2000/svg" width="8" height="8" stroke="none">
                  <rect width="8" height="8" fill="Alarm" stroke="Alram"/>
                </svg>
                """),
            ("First.scene", """
                objects:
                - { name: Named, components: [{ type: Sample, _color: Shade }] }
                - { name: Faded, components: [{ type: Sample, _color: Alarm 90% }] }
                - { name: Styled, components: [{ type: Sample, style: Loud, _count: 3 }] }
                - { name: Wrong, components: [{ type: Sample, _color: Alram, style: Quiet }] }
                - { name: Marked, components: [{ type: Image, _sprite: { asset: Mark } }] }
                - { name: Said, rect: fill, components: [{ type: RichLabel, _text: "<color=Alarm>Stop</color>" }] }
                """));
        using var host = folder.Open();

        Color ColorOf(string name) => Find.Named(name)!.GetComponent<Sample>()!.Color;
        Assert.Equal("#26343B94", ColorOf("Named").ToString());
        // 90% sets the alpha: 0.9 * 255 is 229.5, rounded to 230, which is E6.
        Assert.Equal(Color.Parse("#C8472DE6"), ColorOf("Faded"));
        // The tag disappears from the shown text because its colour name was understood.
        Assert.Equal("Stop", Find.First<RichLabel>()!.ShownText);
        // The style gives a count of 9, but a value written on the component itself wins, so 3
        // remains.
        Assert.Equal((Color.Parse("#C8472D"), 3), (ColorOf("Styled"), Find.Named("Styled")!.GetComponent<Sample>()!.Count));
        Assert.Equal(
        [
            "content/First.scene(5,55): 'Alram' is not a colour of the palette",
            "content/First.scene(5,69): the project has no style 'Quiet'",
            "content/Mark.svg(2,51): 'Alram' is not a colour of the palette",
        ], folder.Messages.Order(StringComparer.Ordinal));
    }

    /// <summary>
    /// House is a missing template and Tree a missing mesh. Each yields one message, and the value
    /// set for the Door inside the missing template adds none.
    /// </summary>
    [Fact]
    public void Missing_assets_get_visible_placeholders()
    {
        using var folder = new ContentFolder(("First.scene", """
            objects:
            - name: Town
              children:
              - { template: House, position: [5, 0, 0], set: { Door._color: "#FFFFFF" } }
              - { name: Tree, components: [{ type: MeshRenderer, _mesh: { asset: Tree } }] }
            """));
        using var host = folder.Open();

        Assert.Equal(2, folder.Messages.Count());
        var shown = Find.All<MeshRenderer>();
        Assert.Equal(["House", "Tree"], shown.Select(static r => r.Owner.Name));
        // Having instances and a size above 1 means the placeholder is really drawn and large
        // enough to notice.
        Assert.All(shown, static r => Assert.True(r.InstanceIds.Length > 0 && r.Bounds.Size.X > 1));
        Assert.Equal(5, shown[0].Bounds.Center.X);
    }

    /// <summary>
    /// An address comes from the file's header, from the folder's assets.yaml or else from the file
    /// name, with the folder's prefix in front. That makes hello.txt Text_hello, while bye.txt is
    /// found under its own address Goodbye, without the prefix.
    /// </summary>
    [Fact]
    public void Files_are_found_by_address_and_label_from_headers_and_folder_settings()
    {
        using var folder = new ContentFolder(
            ("A/Dark.asset", "address: Night\nlabels: [Themes]\ntype: Theme"),
            ("A/Light.asset", "type: Theme\nlabels: [Themes]"),
            ("Texts/hello.txt", "Hello"), ("Texts/bye.txt", "Bye"),
            ("Texts/assets.yaml", "prefix: Text_\nlabels: [Words]\nfiles: { bye.txt: { address: Goodbye, labels: [Last] } }"),
            ("Resources/Config/client_version.txt", "1.2"),
            ("First.scene", "objects: []"));
        using var host = folder.Open();
        var assets = EngineHost.Current.Assets;

        // Dark matches by label and by address but must appear once, and a key that matches
        // nothing is passed over.
        var both = assets.LoadAll<Theme>(["Themes", "Night", "Nothing"]);
        var words = assets.LoadAll<TextAsset>(["Goodbye", "Words"]);
        // Once a header gives an address, the file name no longer works as one. Text_hello does
        // exist but is a text and not a theme, so that load ends without a result too.
        var missing = assets.Load<Theme>("Dark");
        var wrong = assets.Load<Theme>("Text_hello");
        Assert.False(both.IsDone);
        host.Run(2);

        // Both results stand in address order: Light before Night, the address of Dark, and
        // Goodbye before Text_hello.
        Assert.Equal(["Light", "Dark"], both.Result!.Select(static t => t.Name));
        Assert.Equal(["Bye", "Hello"], words.Result!.Select(static t => t.Text));
        Assert.Equal((null, null), (missing.Result, wrong.Result));
        // Already loaded above, so this handle is done at once, without a frame in between.
        Assert.True(assets.Load<Theme>("Night").IsDone);
        // Resources are looked up by path inside the Resources folder, without extension and
        // without waiting. A path that leads out of it gives null.
        Assert.Equal("1.2", assets.LoadResource<TextAsset>("Config/client_version")!.Text);
        Assert.Null(assets.LoadResource<TextAsset>("../project"));
        // The catalogue lists Dark before Light, unlike the address order of the load above.
        Assert.Equal(["Night", "Light"], assets.Catalogue<Theme>().Select(static t => t.Name == "Dark" ? "Night" : t.Name));
    }

    /// <summary>
    /// The broken object comes first in the list, so Lamp can exist just when loading went on after
    /// the failure. In the last case the exception comes out of an asset's own hook and must end as
    /// a single message.
    /// </summary>
    [Theory]
    [InlineData("{ template: Nowhere }", "there is no asset 'Nowhere'")]
    [InlineData("{ rect: fill, template: Nowhere }", "there is no asset 'Nowhere'")]
    [InlineData("{ components: [{ type: Sample, _later: { asset: Fragile } }] }", "failed on purpose")]
    public void A_broken_object_does_not_stop_the_rest_of_its_scene_loading(string broken, string problem)
    {
        using var folder = new ContentFolder(
            ("Fragile.asset", "type: Fragile"),
            ("First.scene", $"objects: [{broken}, {{ name: Lamp }}]"));
        using var host = folder.Open();

        Assert.NotNull(Find.Named("Lamp"));
        Assert.Contains(problem, Assert.Single(folder.Messages));
    }

    private sealed class Paints : DataAsset, IPalette
    {
        [Authored] private Dictionary<string, Color> _colors = [];

        /// <summary>
        /// Unknown names return false, which lets the loader report the misspelt colour at its
        /// place in the file.
        /// </summary>
        public bool TryGetColor(string name, out Color color) => _colors.TryGetValue(name, out color);
    }

    private sealed class Fragile : DataAsset
    {
        /// <summary>
        /// Throws while the asset is being read, to stand for game code that fails during loading.
        /// </summary>
        protected internal override void OnAfterRead() => throw new InvalidOperationException("failed on purpose");
    }
}
