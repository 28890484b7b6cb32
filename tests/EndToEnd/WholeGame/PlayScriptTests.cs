/*
 * Runs the real play script in a temporary checkout and tells from its output whether it chose to
 * build. The constructor lays out empty sources and a fake dotnet, then plays once in each mode,
 * so every test starts with both builds up to date. A test makes its change in the shell and plays
 * again through Run, which also demands exit code 0.
 */
using System.Diagnostics;
using Korvex.Engine;

namespace Korvex.Vantor.EndToEnd.WholeGame;

/// <summary>When the script "play" builds before it starts the game, in a tiny checkout with a fake dotnet command.</summary>
public sealed class PlayScriptTests : IDisposable
{
    private readonly DirectoryInfo _checkout = Directory.CreateTempSubdirectory("play-");

    public PlayScriptTests()
    {
        Assert.SkipWhen(OperatingSystem.IsWindows(), "Needs a shell.");
        // The quoted 'END' leaves $1 and $2 for the fake dotnet to expand. On publish, it puts a
        // script that does nothing where the program belongs, named after the end of the project
        // path: src/Apps/Vantor gives publish/Vantor. A file called broken makes it fail.
        Run("""
            mkdir -p content src/Apps src/Game/obj tools/SerializerMaker commands
            cp "$REPOSITORY/play" .
            cp "$REPOSITORY/tools/dotnet-root" tools
            touch Directory.Build.props Directory.Packages.props global.json THIRD-PARTY-NOTICES.md
            touch content/Root.scene src/Game/Game.cs src/Game/obj/Game.dll
            printf '#!/bin/sh\n' >tools/need-packages
            cat >commands/dotnet <<'END'
            #!/bin/sh
            [ "$1" = publish ] || exit 0
            [ ! -e broken ] || exit 1
            mkdir -p "$2/bin/Release/net10.0/any/publish"
            cp tools/need-packages "$2/bin/Release/net10.0/any/publish/${2##*/}"
            END
            chmod +x tools/need-packages commands/dotnet
            """);
        Assert.True(SaysThatItBuilds(Run("./play")));
        Assert.True(SaysThatItBuilds(Run("./play --development")));
    }

    public void Dispose() => _checkout.Delete(recursive: true);

    /// <summary>
    /// A date in 2099 is newer than the finished build, while the file added with a date in 2000
    /// must be noticed although it is older. Content counts for the release build alone.
    /// </summary>
    [Theory]
    [InlineData("touch -t 209901010000 src/Game/obj/Game.dll", false, false)]
    [InlineData("touch -t 209901010000 src/Game/Game.cs", true, true)]
    [InlineData("touch -t 200001010000 src/Game/Added.cs", true, true)]
    [InlineData("mv src/Game/Game.cs src/Game/Renamed.cs", true, true)]
    [InlineData("rm Directory.Build.props", true, true)]
    [InlineData("touch -t 209901010000 content/Root.scene", true, false)]
    [InlineData("rm content/Root.scene", true, false)]
    [InlineData("export DefineConstants=DEBUG_RAYS", true, true)]
    public void Builds_only_after_a_change_to_what_the_program_is_built_from(string change, bool buildsRelease, bool buildsDevelopment)
    {
        // One shell runs both, so an exported variable reaches both, and --- separates release
        // from development output.
        var outputs = Run($"{change}; ./play; echo ---; ./play --development").Split("---");

        Assert.Equal([buildsRelease, buildsDevelopment], outputs.Select(SaysThatItBuilds));
    }

    [Fact]
    public void Builds_again_after_a_failed_build_whose_change_was_undone()
    {
        // The ! keeps the -e shell going after the failed play, so the sources end up as they were
        // at the last good build.
        Run("touch src/Game/Added.cs broken; ! ./play; rm src/Game/Added.cs broken");

        Assert.True(SaysThatItBuilds(Run("./play")));
        Assert.False(SaysThatItBuilds(Run("./play")));
    }

    [Fact]
    public void Starts_through_a_link_and_builds_again_on_another_kind_of_machine()
    {
        // The moved program exits with 1, so starting it instead of building would fail the exit
        // code check in Run.
        var output = Run("""
            mv src/Apps/Vantor/bin/Release/net10.0/any src/Apps/Vantor/bin/Release/net10.0/another
            echo 'exit 1' >src/Apps/Vantor/bin/Release/net10.0/another/publish/Vantor
            printf '#!/bin/sh\necho Other' >commands/uname
            chmod +x commands/uname
            mkdir desk
            ln -s ../play desk/game
            cd desk
            ./game
            """);

        Assert.True(SaysThatItBuilds(output));
    }

    private static bool SaysThatItBuilds(string output) => output.Contains("Building");

    private string Run(string script)
    {
        using var shell = Process.Start(new ProcessStartInfo("/bin/sh", ["-ec", script])
        {
            WorkingDirectory = _checkout.FullName,
            RedirectStandardOutput = true,
            Environment =
            {
                ["REPOSITORY"] = Path.GetDirectoryName(DataFolders.FindContent()),
                ["PATH"] = $"{_checkout.FullName}/commands:{Environment.GetEnvironmentVariable("PATH")}",
                ["DISPLAY"] = ":0",
            },
        })!;
        // Reading comes before waiting, because a full pipe would block the shell and it would
        // never exit.
        var output = shell.StandardOutput.ReadToEnd();
        shell.WaitForExit();
        Assert.Equal(0, shell.ExitCode);
        return output;
    }
}
