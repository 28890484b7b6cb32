namespace Korvex.Quendel.Core.DataManager;

/// <summary>A record of a hand-authored table, found by its name.</summary>
public interface IDataObject
{
    string? ObjectName { get; set; }

    int Index { get; set; }

    string? Type { get; set; }
}
