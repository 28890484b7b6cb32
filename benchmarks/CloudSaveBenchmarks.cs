/*
 * Starts the local services in a temporary folder and compares SDK transfers with plain HTTP ones
 * for files of 6 and 60 MB. Compare signs in through the SDK, reuses its session token for the
 * bare client, and runs the cases in rounds. Measure takes one sample of a case, and the medians
 * of those samples give the printed lines and the ratio.
 */
using System.Diagnostics;
using System.Globalization;
using Korvex.LocalServices;
using static ZRQ.SDK;

namespace Korvex.Benchmarks;

/// <summary>
/// A cloud save goes up to the local platform and down again, through the SDK and as a bare stream copy of <see cref="HttpClient"/>.
/// Budget: 1.5 times the bare copy at 60 MB, with memory that does not grow with the file. Allocations include the server's.
/// </summary>
internal static class CloudSaveBenchmarks
{
    private const int WarmUpRounds = 3;
    private const int Rounds = 11;

    public static async Task Run()
    {
        var folder = Directory.CreateTempSubdirectory("cloud-save").FullName;
        try
        {
            // The host is disposed on leaving the try block, before the folder it was given is
            // deleted.
            await using var host = await LocalServicesHost.StartAsync(
                new LocalServicesOptions(folder, Engine.DataFolders.FindContent(), false, TimeProvider.System));
            foreach (var megabytes in (int[])[6, 60]) await Compare(host.Settings.Values, folder, megabytes);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private static async Task Compare(Dictionary<string, string> settings, string folder, int megabytes)
    {
        var sdk = Context.Create(
            Platform.Linux, "vantor",
            new Config { Shadow = { Enabled = true, AutoCreate = true }, CloudSaves = { RootPath = folder }, StandardTelemetryEnabled = false }, null,
            new EngineServices { PersistentDataPath = folder, GetDeviceId = () => "benchmark" },
            new BackendSettings { Sandbox = new(settings["publisher.address"], settings["publisher.telemetryAddress"]) });
        // Startup has to succeed first, because the bare client's header takes its token from the
        // session.
        Check(await sdk.Account.Startup());
        using var client = new HttpClient();
        // The header value is a JSON object, not the usual scheme and parameter, so it is added
        // without validation.
        client.DefaultRequestHeaders.TryAddWithoutValidation(
            "Authorization", Json.Write(new { session = new { token = sdk.InternalContext.Cache.Session.SessionToken } }));
        // The bare cases use a blob of their own, apart from the SDK's "sdk", so each download
        // fetches what its own side uploaded.
        var url = settings["publisher.address"] + "storage/blob/v2/vantor/bare";
        var source = Path.Combine(folder, "a.sav");
        WriteRandom(source, megabytes);

        (string Name, Func<Task> Run, List<Sample> Samples)[] cases =
        [
            ("bare up", BareUpload, []),
            ("SDK up", async () => Check(await sdk.DataStorage.CloudSave.Upload("a.sav", "sdk")), []),
            ("bare down", () => BareDownload(flushToDisk: false), []),
            ("SDK down", async () => Check(await sdk.DataStorage.CloudSave.Download("sdk", "sdk.sav")), []),

            // Not part of the ratio. The SDK flushes a download to disk before it replaces the old file; this shows what that costs.
            ("bare down, flushed", () => BareDownload(flushToDisk: true), []),
        ];

        // The cases take turns, so that other load on the machine slows them alike.
        for (var round = -WarmUpRounds; round < Rounds; round++)
        {
            foreach (var (_, run, samples) in cases)
            {
                var sample = await Measure(run);
                // Rounds -3 to -1 run in full but are not recorded, which leaves 11 samples per
                // case.
                if (round >= 0) samples.Add(sample);
            }
        }

        var times = cases.Select(entry => Median(entry.Samples, sample => sample.Milliseconds)).ToList();
        foreach (var ((name, _, samples), time) in cases.Zip(times))
            Print($"{megabytes} MB {name,-20}{time,7:F1} ms{Median(samples, sample => sample.AllocatedBytes) / 1024,7:F0} KB allocated");
        // The indexes follow the order of the cases: SDK up and down over bare up and down.
        // Medians of 60, 90, 40 and 50 ms give 140 / 100 = 1.40. A case inserted before the last
        // one would shift them.
        var ratio = (times[1] + times[3]) / (times[0] + times[2]);
        // The peak belongs to the whole process since its start, so the 60 MB line also covers the
        // 6 MB run. Shifting by 20 bits turns bytes into units of 1,048,576.
        Print($"{megabytes} MB ratio {ratio:F2}; peak working set {Process.GetCurrentProcess().PeakWorkingSet64 >> 20} MB");

        async Task BareUpload()
        {
            using var content = new StreamContent(File.OpenRead(source));
            using var response = await client.PutAsync(url, content);
            // A refused upload throws here, so it is not recorded as a fast one.
            response.EnsureSuccessStatusCode();
        }

        async Task BareDownload(bool flushToDisk)
        {
            await using var body = await client.GetStreamAsync(url);
            await using var file = File.Create(Path.Combine(folder, "bare.sav"));
            await body.CopyToAsync(file);
            file.Flush(flushToDisk);
        }
    }

    /// <summary>
    /// The allocation count covers all threads of the process. The clock starts after the first
    /// count and is read before the second, so the counting itself is not timed.
    /// </summary>
    private static async Task<Sample> Measure(Func<Task> run)
    {
        var allocated = GC.GetTotalAllocatedBytes(precise: true);
        var start = Stopwatch.GetTimestamp();
        await run();
        return new Sample(Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetTotalAllocatedBytes(precise: true) - allocated);
    }

    /// <summary>
    /// One random block of 1 MiB is written again and again, so 60 gives 62,914,560 bytes while
    /// only one block is held in memory.
    /// </summary>
    private static void WriteRandom(string path, int megabytes)
    {
        using var file = File.Create(path);
        var block = new byte[1 << 20];
        Random.Shared.NextBytes(block);
        for (var i = 0; i < megabytes; i++) file.Write(block);
    }

    /// <summary>
    /// For an odd count this is the true middle: with 11 samples, element 5 of the sorted values.
    /// </summary>
    private static double Median(List<Sample> samples, Func<Sample, double> value) => samples.Select(value).Order().ElementAt(samples.Count / 2);

    private static void Check(Result result)
    {
        if (!result.Success) throw new InvalidOperationException($"{result.Error}");
    }

    /// <summary>
    /// Taking a FormattableString delays the formatting until here, so numbers print with a decimal
    /// point whatever the machine's culture.
    /// </summary>
    private static void Print(FormattableString line) => Console.WriteLine(line.ToString(CultureInfo.InvariantCulture));

    private readonly record struct Sample(double Milliseconds, long AllocatedBytes);
}
