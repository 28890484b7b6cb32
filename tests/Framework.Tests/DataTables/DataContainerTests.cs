/*
 * Checks name lookup, working copies and sorting of a DataContainer on a small colour list.
 */
using Korvex.Quendel.Core.DataManager;

namespace Korvex.Quendel.Tests.DataTables;

public sealed class DataContainerTests
{
    [Fact]
    public void Finds_the_first_record_of_a_name_and_edits_copies()
    {
        var colors = new Colors
        {
            DataCollection = [new ReferenceData(1, "Red", "a"), new ReferenceData(2, "Red", "b"), new(3, "Blue", "")],
        };
        Assert.True(colors.TryGetData("Red", out var red));
        Assert.Equal(1, red.Index);

        colors.CreateWorkingCopy();
        // Renaming the copy must not reach red, which is the first original record, and the copy
        // must keep the derived type with its Guid.
        colors.WorkingCopyCollection![0].ObjectName = "Green";
        Assert.Equal("Red", red.ObjectName);
        Assert.Equal("a", Assert.IsType<ReferenceData>(colors.WorkingCopyCollection[0]).Guid);

        // A record added straight to the list after a lookup is not found by name, though it is
        // sorted with the others.
        colors.DataCollection.Add(new StringData(4, "Late", ""));
        Assert.False(colors.Contains("Late"));
        Assert.Equal(["Blue", "Late", "Red", "Red"], colors.DataCollection.Order().Select(color => color.ObjectName));
    }

    private sealed class Colors : DataContainer<StringData>
    {
        public override List<StringData>? DataCollection { get; set; }

        public override List<StringData>? WorkingCopyCollection { get; set; }
    }
}
