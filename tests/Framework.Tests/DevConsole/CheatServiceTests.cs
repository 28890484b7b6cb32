/*
 * Tests the command service without a console scene: running lines, completion, listeners,
 * instance registration and the scan for commands. The service scans the assembly of SampleCheats,
 * which supplies the sample commands. Run turns each call into one string, with "! " in front of
 * an error, so that a table can compare results and messages alike.
 */
using System.Runtime.CompilerServices;
using Korvex.Engine;
using Korvex.Quendel.DevCon;

namespace Korvex.Quendel.Tests.DevCon;

public sealed class CheatServiceTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly CheatService _service = new(typeof(SampleCheats).Assembly);

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Expected values are prefixes, so long messages may be cut. Command names and booleans ignore
    /// case, but enum names do not. In "Half 1,001.5" the comma groups digits: 1001.5 / 2 = 500.75.
    /// The second blank in "Half  1" counts as an extra, empty argument. The last line shows that
    /// the terminal's own clear wins over the CLEAR in SampleCheats.
    /// </summary>
    [Theory]
    [InlineData("gIVE 3", "3 True True")]
    [InlineData("Give 3 fALSE", "3 False True")]
    [InlineData("Half 1,001.5", "500.75")]
    [InlineData("Travel x Winter", "x Winter")]
    [InlineData("SetWifiMode true", "Wifi was already enabled")]
    [InlineData("SetWifiMode false", "Wifi has been disabled")]
    [InlineData("", "! Given command was empty")]
    [InlineData(" ", "! No command \"\" registered.")]
    [InlineData("Give", "! Parameters do not match")]
    [InlineData("Half  1", "! Parameters do not match")]
    [InlineData("Give x", "! The input string 'x'")]
    [InlineData("Travel x winter", "! 'winter' is not one of Winter, Spring, Summer.")]
    [InlineData("Wait 1", "! Cannot convert value \"1\" to type TimeSpan")]
    [InlineData("Fail", "! Exception has been thrown by the target of an invocation.")]
    [InlineData("clear", "! No instance \"ConsoleTerminalUI\" is registered.")]
    public void A_line_has_exactly_one_outcome(string line, string expected) => Assert.StartsWith(expected, Run(line));

    /// <summary>
    /// A trailing blank starts the next word, so "give 1 " offers both values of force, and "give 1
    /// t" narrows them to True. Seasons come in declaration order, not by value.
    /// </summary>
    [Theory]
    [InlineData("set", "SetCustomVariable SetWifiMode")]
    [InlineData("give 1 ", "True False")]
    [InlineData("give 1 t", "True")]
    [InlineData("Travel x ", "Winter Spring Summer")]
    [InlineData("give ", "")]
    [InlineData("Travel x Winter ", "")]
    public void Suggestions_complete_the_last_word(string input, string expected) =>
        Assert.Equal(expected, string.Join(' ', CheatAutoCompletion.AutoCompleteCommand(_service, input)));

    [Fact]
    public void Listeners_receive_rejected_lines_but_not_those_that_threw()
    {
        var heard = new List<string>();
        _service.AdditionalCheatAction += heard.Add;
        string[] lines = ["Give 1", "nosuch", "Give x", "Fail", ""];

        foreach (var line in lines) Run(line);

        Assert.Equal(["Give 1", "nosuch"], heard);
        // Fail is valid although it throws when run: the line itself can be parsed.
        Assert.Equal(["Give 1", "Fail"], lines.Where(_service.IsCheatStringValid));
    }

    [Fact]
    public void The_registry_keeps_nothing_alive()
    {
        RegisterAndPing();
        GC.Collect();
        Assert.Equal("! No instance \"SampleCheats\" is registered.", Run("Ping"));

        var registry = new CheatInstanceRegistry();
        var sceneObject = new SceneObject("Gone");
        registry.RegisterInstance(sceneObject);
        // It is the destruction, not a garbage collection, that must make the entry count as dead.
        EngineObject.DestroyNow(sceneObject);
        Assert.False(registry.IsRegistered<SceneObject>());
        Assert.Throws<InvalidOperationException>(registry.GetInstance<SceneObject>);
        Assert.Single(_host.Log.Lines, static line => line.Text == "Removing dead reference to type SceneObject");
    }

    [Fact]
    public void A_scan_refuses_duplicates_and_documents_the_parameters()
    {
        var scanner = new CheatScanner();
        var duplicate = Assert.Throws<InvalidOperationException>(() => scanner.Scan([typeof(ConsoleTerminalUI), typeof(SampleCheats)]));
        Assert.Equal("A command with name clear is already registered.", duplicate.Message);

        var text = new StringWriter { NewLine = "\n" };
        scanner.Scan([typeof(SampleCheats)]).WriteDocumentation(text);
        Assert.Contains("CommandName: half, Parameters: 1, Name: value, Parameter Type: System.Single \nDescription: \n\n", text.ToString());
    }

    /// <summary>
    /// Kept out of the caller's frame so that no hidden local there holds the object when the
    /// collection runs.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private void RegisterAndPing()
    {
        var cheats = new SampleCheats();
        _service.RegisterInstanceForCheatSystem(cheats);
        Assert.Equal("True", Run("Ping"));
        // The service holds no strong reference, so without this the object could be collected
        // before Ping runs.
        GC.KeepAlive(cheats);
    }

    private string Run(string line)
    {
        var outcomes = new List<string>();
        _service.Execute(line, result => outcomes.Add(result.IsError ? "! " + result.Error.Message : $"{result.Unwrap()}"));
        // Fails if the callback ran twice or had not run by the time Execute returned.
        return Assert.Single(outcomes);
    }
}
