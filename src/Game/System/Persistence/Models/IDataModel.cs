namespace Korvex.Vantor.Data;

/// <summary>Marks a part of the game's data.</summary>
public interface IDataModel;
