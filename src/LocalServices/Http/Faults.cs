using Nimbral.Common.Exceptions;

namespace Korvex.LocalServices.Http;

/// <summary>
/// Disturbs requests to come, so that tests can see how the game copes. Each order counts for one request: the next one
/// of that method whose path begins as given.
/// </summary>
public sealed class Faults
{
    private readonly List<Order> _orders = [];

    /// <summary>Answers with the refusal, and does nothing else.</summary>
    public void Refuse(string method, string path, NimbralException refusal) => Add(new Order(method, path, refusal, null, false));

    /// <summary>Does the work at once but holds the answer back until the task completes.</summary>
    public void Delay(string method, string path, Task until) => Add(new Order(method, path, null, until, false));

    /// <summary>Does the work and then breaks the connection instead of answering.</summary>
    public void Cut(string method, string path) => Add(new Order(method, path, null, null, true));

    internal Order? Take(string method, string path)
    {
        lock (_orders)
        {
            var index = _orders.FindIndex(order => order.Method == method && path.StartsWith(order.Path, StringComparison.Ordinal));
            if (index < 0) return null;

            var order = _orders[index];
            _orders.RemoveAt(index);
            return order;
        }
    }

    private void Add(Order order)
    {
        lock (_orders)
            _orders.Add(order);
    }

    internal sealed record Order(string Method, string Path, NimbralException? Refusal, Task? Until, bool IsCut);
}
