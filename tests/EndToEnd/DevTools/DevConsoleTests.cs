using Korvex.Engine;
using Korvex.Engine.Input;
using Korvex.Library.Component.ServiceLocator;
using Korvex.Quendel.DevCon;
using Korvex.Testing;
using Korvex.Vantor.Global.Cheats;
using Korvex.Vantor.Global.DevConsole;
using Korvex.Vantor.System.ServiceWrappers;

namespace Korvex.Vantor.EndToEnd.DevTools;

/// <summary>The console in the running game.</summary>
public sealed class DevConsoleTests
{
    [Fact]
    public void The_terminal_answers_and_survives_a_soft_reset()
    {
        using var game = new PlayedGame();
        game.Start();
        Assert.False(game.Ui.IsVisible("DevConsole/Console"));
        GC.Collect();

        Assert.Equal(
            ["Build info", "Build version", "Branch", "Environment", "Balancing version", "Loca version"],
            game.Host.TypeCommand("ShowBuildInformation").Select(static line => line.Split(':')[0]));
        Assert.Equal(["No command \"nosuch\" registered."], game.Host.TypeCommand("nosuch 1"));
        Assert.StartsWith("Parameters do not match or the paramter type", Assert.Single(game.Host.TypeCommand("ToggleFpsCap 1")));
        Assert.Equal(["No instance \"CheatRegistration\" is registered."], game.Host.TypeCommand("GenerateCheatDocumentationFile"));
        Assert.Equal(["GlobalCheats: Setting targetFrameRate to 60"], game.Host.TypeCommand("togglefpscap"));
        Assert.Equal(60, game.Host.Host.Services.Device.TargetFrameRate);

        game.Ui.Type("SoftReset\n");
        game.Host.RunUntil(static () => Find.Named("Scenario_DioramaView") is null);
        game.Start();

        Assert.Single(Find.All<DevConsole>(includePersistent: true));
        game.Host.TypeCommand("ToggleFpsCap");
        Assert.Equal(-1, game.Host.Host.Services.Device.TargetFrameRate);
        Assert.Empty(game.Host.Log.Errors);
    }

    [Fact]
    public void Every_class_with_instance_commands_has_its_object_registered()
    {
        using var board = new TestBoard("Meadow");
        GC.Collect();
        var registered = board.Host.Log.Lines.Select(static line => line.Text).ToHashSet();

        var unregistered = new CheatScanner().Scan(typeof(GlobalCheats).Assembly.GetTypes()).GetAllCommands()
            .Where(command => !command.IsStatic && !registered.Contains($"Register instance for reference of type {command.DeclaringType.Name}"));

        Assert.Empty(unregistered.Select(static command => command.Name));
        Assert.All(
            ["BulldozeAllNature", "BulldozeAllRoads", "EnableBoundCheck 1", "ForceRequirementMet true", "GetCurrentUserId false", "kaching"],
            line => Assert.DoesNotContain(board.Host.TypeCommand(line), static answer => answer.Contains("instance") || answer.Contains("Exception")));
    }

    [Fact]
    public void Buttons_change_the_purse_and_the_town()
    {
        using var board = new TestBoard();
        board.BuildRoad(new(-20, 0), new(20, 0));
        board.Host.PressKey(Key.F2);

        board.Ui.Press("Categories/Content/Currency");
        board.Ui.Press("SetHardCurrency/Head");
        board.Ui.Press("amount/Field");
        board.Ui.Type("737");
        board.Ui.Press("Footer/Execute");
        board.Host.RunUntil(static () => Find.All<Korvex.Engine.Ui.Label>(includePersistent: true).Exists(static label => label.Text == "737"));

        Assert.NotEmpty(board.Segments);
        board.Ui.Press("Categories/Content/Bulldoze");
        board.Ui.Press("BulldozeAllRoads/Head");
        Assert.Empty(board.Segments);
        Assert.Empty(board.Errors);
    }

    [Fact]
    public void Account_commands_switch_between_an_old_and_a_new_account()
    {
        using var game = new PlayedGame();
        game.Start();
        var first = CurrentUser();

        RestartWith("NukeAccount true");
        var second = CurrentUser();
        Assert.NotEqual(first, second);

        RestartWith($"LoginAsUser {first}");
        Assert.Equal(first, CurrentUser());

        RestartWith("ClearUserLogin");
        Assert.Equal(second, CurrentUser());
        Assert.Empty(game.Host.Log.Errors);

        string CurrentUser() => Assert.Single(game.Host.TypeCommand("GetCurrentUserId false"));

        void RestartWith(string line)
        {
            game.Host.OpenTerminal();
            game.Ui.Type(line + "\n");
            game.Host.RunUntil(static () => Find.Named("Scenario_DioramaView") is null);
            game.Start();
        }
    }

    [Fact]
    public void The_release_program_has_no_console()
    {
        using var game = new PlayedGame(flavour: BuildFlavour.Release);
        game.Start();

        game.Host.PressKey(Key.F2);

        Assert.Empty(Find.All<DevConsole>(includePersistent: true));
        Assert.IsType<DisabledDevConsole>(GlobalServices.Require<IDevConsoleService>());
    }
}
