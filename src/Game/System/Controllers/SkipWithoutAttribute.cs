namespace Korvex.Vantor.System.Controllers;

/// <summary>
/// Leaves a controller uninitialized in areas that lack a service. Developers' scenes, for example, show the build screen without
/// the building tools.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SkipWithoutAttribute(Type service) : Attribute
{
    public Type Service => service;
}
