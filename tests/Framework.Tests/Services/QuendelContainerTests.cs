/*
 * Tests that QuendelContainer counts a binding to null as a binding: Get returns null and TryGet
 * succeeds, while an unbound type makes TryGet fail and Get throw. Bindings are static, so they
 * are cleared before and after the test.
 */
using Korvex.Quendel.Core;

namespace Korvex.Quendel.Tests.Services;

public sealed class QuendelContainerTests : IDisposable
{
    public QuendelContainerTests() => QuendelContainer.ClearBindings();

    public void Dispose() => QuendelContainer.ClearBindings();

    [Fact]
    public void Distinguishes_a_type_bound_to_null_from_an_unbound_type()
    {
        QuendelContainer.Bind<string>(null);

        Assert.Null(QuendelContainer.Get<string>());
        Assert.True(QuendelContainer.TryGet<string>(out var text));
        Assert.Null(text);
        Assert.False(QuendelContainer.TryGet<Version>(out _));
        var error = Assert.Throws<ArgumentException>(() => QuendelContainer.Get<Version>());
        Assert.Equal("Trying to get a non-existent bind for System.Version", error.Message);
    }
}
