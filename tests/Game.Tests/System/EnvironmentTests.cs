/*
 * Checks the static Environment class against hosts that differ in build flavour, content and
 * preferences. The flavour decides the backend tag and which special modes can be switched on.
 * Build information comes from text files under Resources, and a balancing version stored in the
 * preferences takes precedence over the one in its file.
 */
using Korvex.Engine;
using Korvex.Engine.Content;
using Korvex.Engine.Devices;
using Environment = Korvex.Vantor.System.Environment;

namespace Korvex.Vantor.Tests.System;

public sealed class EnvironmentTests
{
    [Theory]
    [InlineData(BuildFlavour.Release, true, false, false, "PROD_")]
    [InlineData(BuildFlavour.Development, false, true, false, "DEV_")]
    [InlineData(BuildFlavour.Maker, false, true, true, "DEV_")]
    public void The_build_flavour_determines_the_environment(BuildFlavour flavour, bool isRelease, bool canDevelop, bool canEdit, string tag)
    {
        using var test = new TestHost(change: services => services with { Flavour = flavour });

        Assert.False(Environment.IsDeveloperMode || Environment.IsScenarioEditor);
        // Asks for both modes whatever the flavour. A release build keeps neither, a development
        // build keeps developer mode, and a maker build keeps both.
        Environment.IsDeveloperMode = Environment.IsScenarioEditor = true;

        Assert.Equal((isRelease, tag), (Environment.IsReleaseBuild, Environment.TargetBackendEnvironment.Tag));
        Assert.Equal((canDevelop, canEdit), (Environment.IsDeveloperMode, Environment.IsScenarioEditor));
    }

    [Fact]
    public void Build_info_is_read_and_a_stored_balancing_version_overrides_it()
    {
        using var folder = new TemporaryFolder();
        // Of the client version just the trimmed first line counts, giving "1.2". The balancing
        // version keeps its spaces, and the branch name is null because no file is written for it.
        Write(folder, "client_version", " 1.2 \nmore");
        Write(folder, "build_job_info", "77");
        Write(folder, "balancing_version", " spring ");
        Write(folder, "buildable_area_scene_guid", "00ff\n");
        File.WriteAllText(folder.File("project.yaml"), "scenes: []");
        var preferences = new MemoryPreferences();
        using (Open())
        {
            var info = Environment.BuildInfo;
            Assert.Equal(("1.2", "77", null, " spring "), (info.ClientVersion, info.BuildVersion, info.BranchName, info.BalancingVersionName));
            Assert.Equal("00ff", Environment.BuildableAreaSceneGuid);
            // The override is stored but doesn't change the info already read; it takes effect
            // when the next host opens.
            info.SetBalancingOverride("autumn");
            Assert.Equal(" spring ", info.BalancingVersionName);
        }

        using (Open()) Assert.Equal("autumn", Environment.BuildInfo.BalancingVersionName);

        // Both hosts share the folder and the preferences object, which is how the override
        // survives from one to the next.
        TestHost Open() => new(change: services => services with { Catalogue = ContentCatalogue.Read(folder.Path), Preferences = preferences });
    }

    private static void Write(TemporaryFolder folder, string name, string text)
    {
        Directory.CreateDirectory(folder.File("Resources"));
        File.WriteAllText(folder.File($"Resources/{name}.txt"), text);
    }
}
