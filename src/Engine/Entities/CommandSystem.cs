namespace Korvex.Engine.Entities;

/// <summary>
/// Collects changes of the world while its queries are walked, and makes them at its place in the entity step. Derive
/// one with another <see cref="EntitySystem.Order"/> to have changes made earlier.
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
