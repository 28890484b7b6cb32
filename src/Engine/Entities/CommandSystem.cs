namespace Korvex.Engine.Entities;

/// <summary>
/// A command buffer: queues world changes during query iteration and applies them when the system runs. Derive from it and
/// override <see cref="EntitySystem.Order"/> to apply changes earlier.
/// </summary>
public class CommandSystem : EntitySystem
{
    private readonly Queue<Action<EntityWorld>> _commands = new();

    public override int Order => SystemOrder.End;

    public void Add(Action<EntityWorld> command) => _commands.Enqueue(command);

    protected override EntityQuery? CreateQuery() => null;

    protected override void OnUpdate()
    {
        while (_commands.TryDequeue(out var command))
            command(World);
    }
}
