/*
 * Checks how a context takes shape from the caller's Config, the engine's device id and the
 * backend hosts. Most tests call Create, read values that the context derived, and compare them
 * with a table of inputs. One test assigns a second Config to a running context, which merges it
 * into the first and derives paths and telemetry names again. The remaining tests cover host
 * validation, log filtering, flow ids and the ISO code lookups, which need little or no context.
 */
namespace ZRQ.Tests;

public sealed class ContextTests : SdkTest
{
    [Fact]
    public void Fills_defaults_into_the_callers_config_and_keeps_what_is_set()
    {
        var config = new Config { ChunkSize = 65536 };

        // The context adopts the caller's object instead of a copy and writes the defaults into
        // it, which is why the assertions below can read config directly.
        Assert.Same(config, Create(config).Context.Config);

        Assert.Equal((65536, LogLevel.L3_Error, BackendEnvironment.Sandbox), (config.ChunkSize, config.LogLevel, config.Environment));
        Assert.Equal((ISO.Language.en, true), (config.Language, config.StandardTelemetryEnabled));
        // The flags are nullable and Assert.False also fails on null, so each must really have
        // been set to false and not just left unset.
        Assert.All(
            [config.Shadow.Enabled, config.Shadow.AutoCreate, config.Shadow.AutoMerge, config.SkipLegalChecksAndEnableTelemetry,
                config.ThirdParty.AutoLogin, config.ThirdParty.Xbox.Enabled, config.ThirdParty.Psn.Enabled, config.ThirdParty.Nintendo.Enabled],
            (bool? flag) => Assert.False(flag));
    }

    /// <summary>
    /// Null and empty inputs are treated alike. A universe without an id gets the prefix "yurm_"
    /// and the device id, or "yurm_uu_" and the machine id if there is no device id either; a
    /// missing universe ends the name in "id". Only a config that sets both keeps its own values,
    /// as in "android" with "u7", while an id without a universe gives "yurm_invalid_universe".
    /// </summary>
    [Theory]
    [InlineData("android", null, "dev-1", "yurm_android", "dev-1")]
    [InlineData(null, "", "dev-1", "yurm_id", "dev-1")]
    [InlineData("android", null, null, "yurm_uu_android", null)]
    [InlineData("", null, "", "yurm_uu_id", null)]
    [InlineData(null, "u7", "dev-1", "yurm_invalid_universe", "u7")]
    [InlineData("android", "u7", "dev-1", "android", "u7")]
    public void Derives_the_telemetry_identity(string? universe, string? universeId, string? deviceId, string expected, string? expectedId)
    {
        var context = Create(new Config { Universe = universe, UniverseId = universeId }, deviceId: deviceId);

        // A null expectedId stands for the generated machine id, which is random and so cannot be
        // written in the attribute.
        Assert.Equal((expected, expectedId ?? context.MachineGeneratedUId), (context.TelemetryUniverse, context.TelemetryUniverseId));
    }

    [Fact]
    public void The_generated_machine_id_survives_a_restart_and_the_run_id_does_not()
    {
        var first = Create();
        var second = Create();

        // The machine id is kept on disk as 32 uppercase hex digits, and the second context finds
        // it there. The run id is made anew for each context.
        Assert.Matches("^[0-9A-F]{32}$", File.ReadAllText(PathOf("Tivane/vantor/sessionId")));
        Assert.Equal(first.MachineGeneratedUId, second.MachineGeneratedUId);
        Assert.NotEqual(first.ApplicationSessionId, second.ApplicationSessionId);
    }

    [Fact]
    public void An_update_applies_what_it_sets_and_keeps_the_rest()
    {
        var context = Create(new Config { Universe = "android", GameVersion = "1.0", Shadow = { Enabled = true } });
        var disk = new DiskIODefault();

        // Assignment merges: members that are null here leave the old value, so GameVersion stays
        // "1.0" and Shadow.Enabled stays true while AutoMerge is added.
        context.Context.Config = new Config
        {
            Universe = "ios",
            DiskIORoot = PathOf("root"),
            DiskIOHandler = disk,
            Shadow = { AutoMerge = true },
            CloudSaves = { RootPath = PathOf("saves") },
            Achievements = { RootPath = PathOf("a") },
            Mods = { RootPath = PathOf("m") },
        };

        Assert.Equal(("1.0", true, true), (context.Config.GameVersion, context.Config.Shadow.Enabled, context.Config.Shadow.AutoMerge));
        Assert.Equal("yurm_ios", context.TelemetryUniverse);
        Assert.Same(disk, context.FileIO.DiskIO);
        // A configured root replaces the default "Tivane" folder. The feature roots differ in what
        // follows them: achievements keep "vantor/achievements" below their root, whereas saves
        // and mods start directly in theirs.
        Assert.Equal(PathOf("root/vantor/legal"), context.FileIO.GetPath(FileIO.FilePath.LegalCache));
        Assert.Equal(PathOf("saves/s"), context.FileIO.GetCloudSavesPath("s"));
        Assert.Equal(PathOf("a/vantor/achievements/metadata"), context.FileIO.GetPath(FileIO.FilePath.AchievementsMetadata));
        Assert.Equal(PathOf("m/WorkInProgress"), context.FileIO.GetModsPath("", Mods.LocalType.WorkInProgress));
    }

    /// <summary>
    /// Only Live is configured in the backend. Local has a fixed address for telemetry, and an
    /// environment without hosts, a value outside the enum or the type None gives an empty string
    /// instead of an exception.
    /// </summary>
    [Theory]
    [InlineData(BackendEnvironment.Live, HostType.Default, "https://api.test")]
    [InlineData(BackendEnvironment.Live, HostType.Telemetry, "https://events.test/v2")]
    [InlineData(BackendEnvironment.Live, HostType.None, "")]
    [InlineData(BackendEnvironment.Local, HostType.Telemetry, "http://localhost:8080")]
    [InlineData(BackendEnvironment.Staging, HostType.Default, "")]
    [InlineData((BackendEnvironment)9, HostType.Default, "")]
    public void Selects_the_host(BackendEnvironment environment, HostType type, string expected)
    {
        var context = Create(new Config { Environment = environment }, backend: new() { Live = new("https://api.test", "https://events.test/v2") });

        Assert.Equal(expected, context.GetHostname(type));
    }

    /// <summary>
    /// Each row breaks one rule: plain http to a remote host, a host name that merely begins like a
    /// loopback address, a telemetry address without a path, and a text without a scheme. On Unix
    /// .NET parses "/etc" as an absolute file URI, so a test for an absolute URI alone would accept
    /// it.
    /// </summary>
    [Theory]
    [InlineData("http://api.test", "https://events.test/v2")]
    [InlineData("https://api.test", "http://127.0.0.1.test/v2")]
    [InlineData("https://api.test", "https://events.test")]
    [InlineData("/etc", "https://events.test/v2")]
    public void Rejects_unencrypted_remote_hosts_and_malformed_ones(string api, string telemetry) =>
        Assert.Throws<ArgumentException>(() => new BackendHosts(api, telemetry));

    /// <summary>
    /// Without a configured level the threshold is L3_Error. Level names are padded with
    /// underscores to ten characters so that the messages line up.
    /// </summary>
    [Theory]
    [InlineData(null, "[L3_Error__] m\n[L4_Fatal__] m")]
    [InlineData(LogLevel.L0_Info, "[L0_Info___] m\n[L1_Debug__] m\n[L2_Warning] m\n[L3_Error__] m\n[L4_Fatal__] m")]
    [InlineData(LogLevel.L9_None, "")]
    public void Filters_the_log_by_level(LogLevel? configured, string expected)
    {
        var context = Create(new Config { LogLevel = configured });
        // Creating the context may itself log, and those lines would spoil the exact comparison
        // below.
        Log.Clear();

        // The loop also logs at L9_None, yet the expected text for L0_Info ends with L4_Fatal: a
        // message of that level is not written even at the lowest threshold.
        foreach (var level in Enum.GetValues<LogLevel>()) context.Context.Log("m", level);

        Assert.Equal(expected, LogText);
    }

    [Fact]
    public void A_logger_replaces_the_engine_log_and_sees_the_flow()
    {
        var lines = new List<(string, LogLevel)>();
        var context = Create(new Config { Logger = (line, level) => lines.Add((line, level)) });

        // The outer flow appends its id to that of its parent, giving the prefix "[1A2B][03FF] ".
        // The logger receives the level as an argument, so the line has no level tag.
        context.Log("m", LogLevel.L4_Fatal, new FlowData(new FlowData("1A2B"), "03FF"));

        Assert.Equal([("[1A2B][03FF] m", LogLevel.L4_Fatal)], lines);
        Assert.Empty(Log);
    }

    [Fact]
    public void A_child_flow_extends_a_copy_of_its_parent()
    {
        var parent = new FlowData("P");
        var child = new FlowData(parent);
        Assert.Matches(@"^\[P\]\[[0-9A-F]{4}\]$", child.Id);
        Assert.Matches(@"^\[P\]\[[0-9A-F]{4}\]$", parent.ChildId);

        // The child's id has two segments, so the third call meets an empty id and must leave it
        // empty without failing. The parent still reads "[P]" afterwards because the child works
        // on its own copy.
        for (var i = 0; i < 3; i++) child.PopId();

        Assert.Equal(("[P]", ""), (parent.Id, child.Id));
        // Eight hex digits are random at most; a longer id is filled up with zeros on the left.
        Assert.Matches("^00[0-9A-F]{8}$", GenerateLogId(10));
    }

    [Fact]
    public void Iso_codes_keep_their_numbers_and_match_only_exact_names()
    {
        // Unknown codes give the number after the last real one, 184 for languages and 249 for
        // countries. "EN" and "se" fail on case, and "37" must not be taken as the number of "en",
        // which Enum.Parse would do. Inserting a member in the middle of either enum would shift
        // the numbers and break this test.
        Assert.Equal([37, 183, 184, 184, 184], new[] { "en", "zu", "EN", "37", null }.Select(code => (int)ISO.GetLanguage(code)));
        Assert.Equal([0, 248, 249], new[] { "AD", "ZW", "se" }.Select(code => (int)ISO.GetCountry(code)));
        Assert.Equal(ISO.Language.@is, ISO.GetLanguage("is"));
    }
}
