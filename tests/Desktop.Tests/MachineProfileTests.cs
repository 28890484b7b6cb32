/*
 * Checks that neither the platform nor the operating system reported for the window's device
 * mentions Android, in any letter case.
 */
namespace Korvex.Engine.Desktop.Tests;

public sealed class MachineProfileTests(WindowFixture window)
{
    [Fact]
    public void Telemetry_learns_of_a_PC_and_not_of_the_phone_in_the_defaults() => window.Run(static test =>
    {
        var device = test.Window.Device;
        Assert.DoesNotContain("android", $"{device.Platform} {device.OperatingSystem}", StringComparison.OrdinalIgnoreCase);
    });
}
