namespace Korvex.Vantor.Startup;

/// <summary>Identifies one registered loading text.</summary>
public readonly record struct LoadingTextId(int Id)
{
    public override int GetHashCode() => Id;

    public override string ToString() => $"Id: {Id}";
}
