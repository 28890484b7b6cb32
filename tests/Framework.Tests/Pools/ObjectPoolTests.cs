/*
 * Checks that a pool hands out freed objects first in, first out, and refuses use once disposed.
 */
using Korvex.Quendel.Core.Instantiation.Pooling;

namespace Korvex.Quendel.Tests.Pools;

public sealed class ObjectPoolTests
{
    private readonly ObjectPool<object> _pool = new(() => new object());

    [Fact]
    public void Free_objects_are_reused_in_order_and_foreign_objects_are_ignored()
    {
        var (a, b) = (_pool.Get(), _pool.Get());
        _pool.Free(b);
        // If this second free counted, b would be handed out twice in a row and a would not come
        // next.
        _pool.Free(b);
        _pool.Free(a);
        _pool.Free(new object());

        Assert.Same(b, _pool.Get());
        Assert.Same(a, _pool.Get());
        Assert.True(_pool.Contains(a));
    }

    [Fact]
    public void A_disposed_pool_throws()
    {
        _pool.Dispose();
        _pool.Dispose();
        Assert.Throws<ObjectDisposedException>(_pool.Get);
        Assert.Throws<ObjectDisposedException>(() => _pool.Populate(1));
    }
}
