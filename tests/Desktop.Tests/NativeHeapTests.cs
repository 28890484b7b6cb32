/*
 * Checks by the growth of the process's working set that NativeHeap.MapAhead leaves neighbouring
 * memory unmapped.
 */
using System.Runtime.InteropServices;
using Korvex.Engine.Desktop.Gpu;

namespace Korvex.Engine.Desktop.Tests;

public sealed class NativeHeapTests(WindowFixture window)
{
    [Fact]
    public unsafe void Mapping_a_block_that_is_smaller_than_a_page_leaves_the_rest_of_the_heap_alone() => window.Run(static _ =>
    {
        const int Rest = 48 << 20;
        // These 48 MB are not written to, so they should stay out of the working set; growth of 12
        // MB or more fails.
        var rest = NativeMemory.Alloc(Rest);
        var before = Environment.WorkingSet;

        NativeHeap.MapAhead(100).Wait();

        var mapped = Environment.WorkingSet - before;
        NativeMemory.Free(rest);
        Assert.True(mapped < Rest / 4, $"{mapped >> 20} MB were mapped.");
    });
}
