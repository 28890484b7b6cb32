namespace Korvex.Vantor.System.Persistence.Model;

/// <summary>Marks the root data model of a game area.</summary>
public interface IGameAreaModel;
