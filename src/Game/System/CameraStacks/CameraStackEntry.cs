using Korvex.Vantor.System.Bootstraps;

namespace Korvex.Vantor.Global.CameraStack;

/// <summary>A camera's position in one stack of one area. Entries with the same name form a stack.</summary>
public record struct CameraStackEntry(VantorGameAreaType GameArea, string StackName, StackSorting StackSorting);
