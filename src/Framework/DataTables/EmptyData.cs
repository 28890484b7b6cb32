namespace Korvex.Quendel.Core.DataManager;

/// <summary>A record without storage, for tables that have no records of their own. It has no name. Not used by the game.</summary>
public sealed class EmptyData : IDataObject
{
    public string? ObjectName
    {
        get => throw new NotImplementedException();
        set => throw new NotImplementedException();
    }

    public int Index
    {
        get => 0;
        set { }
    }

    public string? Type
    {
        get => null;
        set { }
    }
}
