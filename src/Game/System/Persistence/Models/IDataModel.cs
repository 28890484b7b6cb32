namespace Korvex.Vantor.Data;

/// <summary>Marks state that a feature keeps in one of the areas' data models.</summary>
public interface IDataModel;
