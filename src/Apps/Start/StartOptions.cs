using Korvex.Engine;
using Korvex.Engine.Desktop.Rendering;
using Korvex.Engine.Devices;
using Korvex.Vantor.System.Bootstraps;

namespace Vantor;

/// <summary>The parsed command-line options.</summary>
/// <param name="Scene">A scene to open: standalone, or by the game when an area is given too.</param>
/// <param name="Area">Overrides the first area.</param>
/// <param name="Challenge">The name of the challenge to build for instead of the sandbox.</param>
/// <param name="Picture">Output path of a screenshot.</param>
internal sealed record StartOptions(string? Scene = null, GameArea? Area = null, string? Challenge = null, string? Picture = null)
{
    /// <summary>Overrides for <see cref="DeviceProfile"/> properties, by name.</summary>
    public IReadOnlyList<(string Name, string Value)> Device { get; init; } = [];

    /// <summary>Forces a render path, whatever the driver's speed.</summary>
    public RenderPath RenderPath { get; init; }

    /// <summary>Runs on fixed data, without the local services or any other server.</summary>
    public bool IsOffline { get; init; }

    /// <summary>Lists the render states that the driver compiles shaders for, instead of compiling them ahead.</summary>
    public bool RecordsShaders { get; init; }

    /// <summary>Prints an error and returns null when the arguments are invalid.</summary>
    public static StartOptions? Parse(string[] args, BuildFlavour flavour)
    {
        var options = new StartOptions();
        var allowsDevOptions = flavour != BuildFlavour.Release;
        var areas = Enum.GetValues<GameArea>().Where(area => area != GameArea.ScenarioEditor || flavour == BuildFlavour.Maker).ToList();
        for (var i = 0; i < args.Length; i++)
        {
            var name = args[i];
            if (name == "--offline" && allowsDevOptions)
            {
                options = options with { IsOffline = true };
                continue;
            }

            if (name == "--record-shaders" && allowsDevOptions)
            {
                options = options with { RecordsShaders = true };
                continue;
            }

            var value = ++i < args.Length ? args[i] : null;
            if (name == "--picture" && value is not null) options = options with { Picture = value };
            else if (name == "--scene" && value is not null && allowsDevOptions) options = options with { Scene = value };
            else if (name == "--area" && allowsDevOptions && Enum.TryParse<GameArea>(value, ignoreCase: true, out var area) && areas.Contains(area))
                options = options with { Area = area };
            else if (name == "--challenge" && value is not null && allowsDevOptions) options = options with { Challenge = value };
            else if (name == "--render" && allowsDevOptions && Enum.TryParse<RenderPath>(value, ignoreCase: true, out var path))
                options = options with { RenderPath = path };
            else if (name == "--device" && allowsDevOptions && value?.Split('=', 2) is [var property, var setting] &&
                     new DeviceProfile().TrySet(property, setting))
                options = options with { Device = [.. options.Device, (property, setting)] };
            else
            {
                Console.Error.WriteLine(
                    $"Invalid option '{name} {value}'. The options are --picture FILE and, in the development and maker programs, " +
                    "--offline, --record-shaders, --scene NAME, --challenge NAME, --device NAME=VALUE, --render direct|cached and --area with one of " +
                    $"{string.Join(", ", areas)}.");
                return null;
            }
        }

        return options;
    }
}
