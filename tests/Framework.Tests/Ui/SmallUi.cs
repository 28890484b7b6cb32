/*
 * Builds a small running UI for tests and gives them short ways to drive it. The constructor fills
 * a UiSetup, hands templates, scenes and an animator as text to a ContentFolder, opens it as a
 * TestHost, binds the services and finally creates the UiDirector. Tests then change the
 * definitions through Setup or its shortcuts, start actions on Director and let Await run them to
 * their end. TryPress tells whether a panel can be clicked. The element and screen classes are the
 * keys under which their definitions are stored.
 */
using Korvex.Engine;
using Korvex.Engine.Graphics;
using Korvex.Library.Logging;
using Korvex.Quendel.AssetManagement.AddressableAssets;
using Korvex.Quendel.Core;
using Korvex.Quendel.Core.Utilities;
using Korvex.Quendel.UI.UiSystem;
using Korvex.Quendel.UI.UiSystem.Core;
using Korvex.Quendel.UI.UiSystem.Input;
using Korvex.Quendel.UI.UiSystem.Loading;
using Korvex.Quendel.UI.UiSystem.Visual;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Ui;

/// <summary>
/// A game with three screens. Town and Map have a Page and a Bar, Shop has a Box and the Bar; each element is a panel with
/// one button that counts its clicks. All elements are shared and appear immediately unless the test changes the setup.
/// </summary>
public sealed class SmallUi : IDisposable
{
    private const string Pages = """
        objects:
        - { name: Resting, template: Box, active: false }
        - { name: Living, template: Page }
        """;

    /// <summary>
    /// The Visible parameter fades over 0.2 seconds in either direction, while the triggers lead to
    /// a state from any other without a stated duration. The template of Sign refers to this text
    /// as Panel.
    /// </summary>
    private const string Motion = """
        parameters: { Visible: bool, SetVisible: trigger, SetHidden: trigger, FromLeft: bool }
        layers:
          Base:
            start: Hidden
            states:
              Hidden: { tag: Hidden, clip: { curves: { CanvasGroup._alpha: 0 } } }
              Visible: { tag: Visible }
            transitions:
            - { from: Hidden, to: Visible, when: Visible, seconds: 0.2 }
            - { from: Visible, to: Hidden, when: not Visible, seconds: 0.2 }
            - { from: any, to: Visible, when: SetVisible }
            - { from: any, to: Hidden, when: SetHidden }
        """;

    private readonly ContentFolder _content;

    public SmallUi(IInputLockStrategyConfig? inputLock = null)
    {
        Setup = new UiSetup
        {
            Elements = { [typeof(Page)] = Element("Page"), [typeof(Bar)] = Element("Bar"), [typeof(Box)] = Element("Box") },
            InputLockStrategyConfig = inputLock ?? new InputLockGraphicsRaycasterConfig(),
        };
        // Page and Bar read Setup.Elements, so Setup has to be assigned first. The states share
        // these definitions, so a test that changes ui.Page changes it for Town and Map alike.
        Setup.States[typeof(Town)] = State(Page, Bar);
        Setup.States[typeof(Map)] = State(Page, Bar);
        Setup.States[typeof(Shop)] = State(Box, Bar);

        Setup.Elements[typeof(Sign)] = Element("Sign");
        Sign.VisibilityConfig = new AnimatorUiElementVisibilityConfig();
        // The buttons are 200 wide and 300 apart, which leaves gaps of 100, so a press cannot hit
        // a neighbour. Sign sits in the same place as Page.
        _content = new ContentFolder(
            ("Page.template", Panel("Page", 0)), ("Bar.template", Panel("Bar", 300)), ("Box.template", Panel("Box", -300)),
            ("Sign.template", Panel("Sign", 0, "{ type: Animator, _controller: { asset: Panel } },")), ("Pages.scene", Pages), ("Panel.animator", Motion), ("First.scene", "objects: []"));
        Test = _content.Open();
        QuendelContainer.Bind<ILogger>(Logger);
        QuendelContainer.Bind<IRoutineRunner>(RoutineRunner.Instance);
        QuendelContainer.Bind<IUpdateProvider>(EngineUpdateProvider.Instance);
        QuendelContainer.Bind<ISceneLoader>(new AsynchronousSceneLoader());
        QuendelContainer.Bind<IAddressableAssetsProvider>(new AddressableAssetsProvider());
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.IsOrthographic = true;
        Director = new UiDirector(Setup, camera, new SceneObject("Root").Transform);
        QuendelContainer.Bind<IUiDirector>(Director);
    }

    public TestHost Test { get; }

    public RecordingLogger Logger { get; } = new();

    public UiSetup Setup { get; }

    public UiDirector Director { get; }

    public UiElementDefinition Page => Setup.Elements[typeof(Page)];

    public UiElementDefinition Bar => Setup.Elements[typeof(Bar)];

    public UiElementDefinition Box => Setup.Elements[typeof(Box)];

    /// <summary>Belongs to no state until the test says so. An animator shows and hides it.</summary>
    public UiElementDefinition Sign => Setup.Elements[typeof(Sign)];

    /// <summary>The open states, lowest first.</summary>
    public string Open => string.Join(' ', Enumerable.Range(0, Director.StateStack.Count).Select(i => Director.StateStack.Item(i)!.GetType().Name));

    /// <summary>
    /// The argument has to match the name of a template in the content folder, without its
    /// extension.
    /// </summary>
    public static UiElementDefinition Element(string template) => new()
    {
        CacheStrategy = UiCacheStrategy.CachedForever,
        Source = new AddressableTemplateSource { AssetReference = template },
    };

    /// <summary>
    /// The order of the arguments matters: tests address elements and their visibilities by
    /// position.
    /// </summary>
    public static UiStateDefinition State(params UiElementDefinition[] elements) => new()
    {
        Elements = [.. elements.Select(static e => new UiElementReferenceDefinition { Element = e })],
        VisibilityConfig = new WaitForElementsUiStateVisibilityConfig(),
    };

    public T Await<T>(Task<T> action) => Test.Await(action);

    public void Await(Task action) => Test.Await(action);

    /// <summary>Presses the button of a panel and returns whether it received the click.</summary>
    public bool TryPress(string panel)
    {
        Test.Run();
        // Several buttons can bear this name, so the last active one counts. If none is active,
        // Last throws outside the try block, and the test fails instead of getting false.
        var button = Find.All<Clicks>().Last(c => c.Name == panel + "Button" && c.Owner.IsActiveInHierarchy);
        var before = button.Count;
        try
        {
            Test.Ui.Press(button.Name);
        }
        catch (InvalidOperationException)
        {
            // Press throws when the click cannot be delivered, for example under an input lock;
            // here that is an answer and not an error.
            return false;
        }

        // Demanding exactly one more click also turns down a press that was counted twice.
        return button.Count == before + 1;
    }

    public void Dispose()
    {
        Test.Dispose();
        _content.Dispose();
        // Checked last, so a message collected while closing fails the test too.
        Assert.Empty(_content.Messages);
    }

    /// <summary>
    /// The doubled dollar sign keeps single braces as plain text. Class names in the text are
    /// resolved at run time, so renaming Page or Clicks breaks a template without a build error.
    /// The animator argument has to bring its own trailing comma, because it is spliced into the
    /// list.
    /// </summary>
    private static string Panel(string type, int x, string animator = "") => $$"""
        rect: fill
        components: [{ type: Canvas, _kind: Camera }, GraphicRaycaster, CanvasGroup, {{animator}} Korvex.Quendel.Tests.Ui.{{type}}]
        children:
        - name: {{type}}Button
          rect: { position: [{{x}}, 0], size: [200, 100] }
          components: [Image, { type: Button, _onClick: [{ at: ., call: Clicks.Add }] }, Clicks]
        """;
}

public sealed class Page : UiElement;

public sealed class Bar : UiElement;

public sealed class Box : UiElement;

public sealed class Sign : UiElement;

public sealed class Clicks : Component
{
    public int Count { get; private set; }

    public void Add() => Count++;
}

public sealed class AnyElements : UiElementReference;

public abstract class Screen : UiState<AnyElements, UiPopulationParams>
{
    /// <summary>
    /// Lets a test see that a screen was filled again after another one above it had closed.
    /// </summary>
    public int Populations { get; private set; }

    protected override void Populate() => Populations++;
}

public sealed class Town : Screen;

public sealed class Map : Screen;

public sealed class Shop : Screen;
