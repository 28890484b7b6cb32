/*
 * Checks that a folder lookup by pattern yields a result for exactly one match inside the given
 * folder, and otherwise returns null and logs an error.
 */
using Korvex.Vantor.Utilities;

namespace Korvex.Vantor.Tests.Utilities;

public sealed class DirectoryUtilsTests
{
    [Fact]
    public void One_folder_is_found_and_none_outside()
    {
        using var log = new GameLog();
        using var folder = new TemporaryFolder();
        var inside = Directory.CreateDirectory(folder.File("inside"));
        inside.CreateSubdirectory("one-balancing");

        Assert.Equal("one-balancing", DirectoryUtils.GetDirectoryInfo(inside, "*-balancing")?.Name);
        Assert.Null(DirectoryUtils.GetDirectoryInfo(inside, ".."));
        // This path leads back to the very same folder, yet it is refused because it leaves the
        // folder on the way.
        Assert.Null(DirectoryUtils.GetDirectoryInfo(inside, "../inside"));
        inside.CreateSubdirectory("two-balancing");
        Assert.Null(DirectoryUtils.GetDirectoryInfo(inside, "*-balancing"));

        // The three lines match the three lookups that returned null.
        Assert.Equal(3, log.Lines.Count);
        Assert.StartsWith("Error Local Balancing Error : There are too many folders", log.Lines[2]);
    }
}
