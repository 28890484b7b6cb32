/*
 * Checks that edits to a working copy stay apart from Data until Apply and vanish on Revert.
 */
using Korvex.Quendel.Core.DataManager;

namespace Korvex.Quendel.Tests.DataTables;

public sealed class WorkingCopyCollectionTests
{
    [Fact]
    public void An_edited_copy_is_applied_or_dropped()
    {
        var names = new WorkingCopyCollection<string> { Data = ["a", "b"] };
        names.WorkingCopy.Add("c");
        Assert.Equal(["a", "b"], names.Data);

        names.Revert();
        Assert.Equal(["a", "b"], names.WorkingCopy);

        names.WorkingCopy.Remove("a");
        names.Apply();
        Assert.Equal(["b"], names.Data);
    }

    [Fact]
    public void A_deep_copy_shares_nothing()
    {
        var lists = new DeepWorkingCopyCollection<int[]> { Data = [[1]] };

        lists.WorkingCopy[0][0] = 2;
        Assert.Equal(1, lists.Data![0][0]);

        // Apply has to copy in depth as well: if Data took over the inner array, the edit to 3
        // would show in it.
        lists.Apply();
        lists.WorkingCopy[0][0] = 3;
        Assert.Equal(2, lists.Data[0][0]);
    }
}
