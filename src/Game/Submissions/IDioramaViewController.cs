namespace Korvex.Vantor.Core.Submissions.Controllers;

/// <summary>Marks the controller of the diorama view, in the game or in the scenario editor.</summary>
public interface IDioramaViewController;
