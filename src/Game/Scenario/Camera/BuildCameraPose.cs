namespace Korvex.Vantor.Core.Cameras;

/// <summary>The ground position that the building camera looks at, its horizontal direction and its zoom factor.</summary>
public readonly record struct BuildCameraPose(Vector3 Focus, Vector3 Heading, float Zoom);
