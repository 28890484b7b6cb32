/*
 * Keeps the guide and the tests in step. One test extracts each C# snippet from the guide and
 * requires it to occur in the embedded test sources; the other runs the account snippets against
 * the platform, restarts it and runs them again. RunExamples holds those snippets, so its wording,
 * comments included, must match the guide apart from white space.
 */
using System.Text.RegularExpressions;

namespace ZRQ.Tests;

/// <summary>Runs the code of docs/publisher-sdk.md.</summary>
public sealed class GuideTests : PlatformTest
{
    [Fact]
    public void Every_example_is_part_of_a_guide_test()
    {
        var sources = string.Concat(typeof(GuideTests).Assembly.GetManifestResourceNames().Where(name => name.EndsWith(".cs", StringComparison.Ordinal)).Select(Read));

        // The pattern relies on Read having turned line breaks into spaces: a space follows the
        // word csharp, and the dot can cross former lines. The captured text keeps its final
        // space, so a snippet must end at white space in the source as well.
        var examples = Regex.Matches(Read("publisher-sdk.md"), "```csharp (.*?)```").Select(match => match.Groups[1].Value).ToList();

        // Without this an expression that matches nothing would let the next assertion pass on an
        // empty list.
        Assert.NotEmpty(examples);
        Assert.All(examples, example => Assert.Contains(example, sources));

        static string Read(string resource)
        {
            using var reader = new StreamReader(typeof(GuideTests).Assembly.GetManifestResourceStream(resource)!);
            // Each run of white space becomes one space, so indentation and line wrapping may
            // differ between guide and source.
            return Regex.Replace(reader.ReadToEnd(), @"\s+", " ");
        }
    }

    [Fact]
    public async Task The_account_examples_work_and_work_again_after_a_restart()
    {
        var first = await RunExamples(Settings, PathOf("host"), "dev-1");
        RestartPlatform();
        // The same folder and device id make the second run resume the account of the first
        // instead of creating another.
        var second = await RunExamples(Settings, PathOf("host"), "dev-1");

        // Equal times show that registering the achievement again keeps its first unlock date.
        Assert.Equal(first, second);
        // The name was requested in both runs, yet there must be one profile row.
        Assert.Equal(["social|Ann"], Query("SELECT namespace, username FROM publisher_profiles"));
    }

    /// <returns>When the achievement was unlocked.</returns>
    private static async Task<DateTime> RunExamples(IReadOnlyDictionary<string, string> settings, string dataFolder, string deviceId)
    {
        // Stops at the first failed call and puts the error into the exception message, since
        // later examples build on earlier ones.
        static T Check<T>(T result) where T : Result => result.Success ? result : throw new InvalidOperationException($"{result.Error}");

        var hosts = new BackendHosts(settings["publisher.address"], settings["publisher.telemetryAddress"]);
        var backend = new BackendSettings { Sandbox = hosts, PasswordSalt = settings["publisher.passwordSalt"] };
        var engine = new EngineServices { PersistentDataPath = dataFolder, GetDeviceId = () => deviceId };
        // Environment is left unset and defaults to Sandbox, which is why the backend settings
        // need hosts for Sandbox alone.
        var config = new Config { Shadow = { Enabled = true, AutoCreate = true }, StandardTelemetryEnabled = false };
        var sdk = Context.Create(Platform.Linux, "vantor", config, null, engine, backend);

        // Resumes the stored session, or logs in with an account that is tied to the device.
        Check(await sdk.Account.Startup());
        Check(await sdk.Profile.CreateSocialDisplayName("Ann"));

        // Cloud save names are relative to this default folder, so "a.sav" below means the file
        // written here. On the second run the folder already exists, which CreateDirectory
        // accepts.
        var saves = Directory.CreateDirectory(Path.Combine(dataFolder, "Tivane", "cloudsaves")).FullName;
        File.WriteAllText(Path.Combine(saves, "a.sav"), "my town");
        Check(await sdk.DataStorage.CloudSave.Upload("a.sav", "slots/a"));
        Check(await sdk.DataStorage.KeyValue.Set("last-slot", "slots/a"));

        // Only a complete download replaces the file. With the current ETag nothing is transferred, and Size is 0.
        var slot = Check(await sdk.DataStorage.KeyValue.Get("last-slot")).Entry?.Value;
        var download = Check(await sdk.DataStorage.CloudSave.Download(slot, "b.sav"));
        var again = Check(await sdk.DataStorage.CloudSave.Download(slot, "b.sav", download.Etag));

        Check(await sdk.Achievements.Register("first-town", new Achievements.Progress { IsAchieved = true }));
        var (metadata, progress) = Check(await sdk.Achievements.List()).Achievements!["first-town"];

        Assert.Equal("my town", File.ReadAllText(Path.Combine(saves, "b.sav")));
        // "my town" has 7 bytes. The second download sends the ETag of the first and transfers
        // nothing.
        Assert.Equal((7, 0), (download.Size, again.Size));
        Assert.Equal("Founder", metadata.Titles!["en"]);
        return Assert.NotNull(progress?.AchievedDate);
    }
}
