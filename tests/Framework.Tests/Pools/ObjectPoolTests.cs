using Korvex.Quendel.Core.Instantiation.Pooling;

namespace Korvex.Quendel.Tests.Pools;

public sealed class ObjectPoolTests
{
    private readonly ObjectPool<object> _pool = new(() => new object());

    [Fact]
    public void The_oldest_free_object_goes_first_and_strangers_stay_out()
    {
        var (a, b) = (_pool.Get(), _pool.Get());
        _pool.Free(b);
        _pool.Free(b);
        _pool.Free(a);
        _pool.Free(new object());

        Assert.Same(b, _pool.Get());
        Assert.Same(a, _pool.Get());
        Assert.True(_pool.Contains(a));
    }

    [Fact]
    public void A_disposed_pool_refuses_work()
    {
        _pool.Dispose();
        _pool.Dispose();
        Assert.Throws<ObjectDisposedException>(_pool.Get);
        Assert.Throws<ObjectDisposedException>(() => _pool.Populate(1));
    }
}
