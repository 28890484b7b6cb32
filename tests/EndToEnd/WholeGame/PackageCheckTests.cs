/*
 * Runs the need-packages script against a made-up package database and checks its exit code. The
 * temporary folder serves as both that database and the first place to look for commands, so the
 * result doesn't depend on what the machine has installed.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Korvex.Engine;

namespace Korvex.Vantor.EndToEnd.WholeGame;

/// <summary>The check for system libraries with which the scripts "play" and "test" begin.</summary>
public sealed class PackageCheckTests : IDisposable
{
    private readonly DirectoryInfo _system = Directory.CreateTempSubdirectory("packages-");

    public void Dispose() => _system.Delete(recursive: true);

    [Theory]
    [InlineData("amd64 i386", 0)]
    [InlineData("i386", 1)]
    public void A_library_must_be_installed_for_the_programs_architecture_and_may_be_for_others(string architectures, int exitCode)
    {
        const string Query = "/usr/bin/dpkg-query";
        Assert.SkipUnless(File.Exists(Query) && RuntimeInformation.OSArchitecture == Architecture.X64, "Needs Debian's package manager for amd64.");
        // Each architecture becomes its own entry for the same package, so "amd64 i386" lists
        // libgl1 twice. The empty line at the end of the text separates the entries.
        File.WriteAllLines(Path.Combine(_system.FullName, "status"), architectures.Split(' ').Select(static architecture => $"""
            Package: libgl1
            Status: install ok installed
            Maintainer: Nobody
            Architecture: {architecture}
            Multi-Arch: same
            Version: 1
            Description: A library

            """));

        // It must not install anything here.
        File.CreateSymbolicLink(Path.Combine(_system.FullName, "apt-get"), "/bin/false");

        // DPKG_ADMINDIR points the package query at the status file above. The folder comes first
        // in PATH so that its apt-get, which only fails, hides the real one.
        using var check = Process.Start(new ProcessStartInfo(Path.Combine(DataFolders.FindContent(), "../tools/need-packages"), "libgl1")
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment =
            {
                ["DPKG_ADMINDIR"] = _system.FullName,
                ["PATH"] = $"{_system.FullName}:{Environment.GetEnvironmentVariable("PATH")}",
            },
        })!;
        check.WaitForExit();

        Assert.Equal(exitCode, check.ExitCode);
    }
}
