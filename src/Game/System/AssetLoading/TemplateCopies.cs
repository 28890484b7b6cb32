using Korvex.Engine;

namespace Korvex.Vantor.System.AssetLoading;

/// <summary>Copies templates whose type only the caller knows: a scene object, or one of its components.</summary>
internal static class TemplateCopies
{
    /// <summary>A missing template is an error.</summary>
    public static T Make<T>(T? template, Transform parent)
        where T : class =>
        template is Component component
            ? (T)(object)Templates.Instantiate(component, parent.Owner)
            : (T)(object)Templates.Instantiate((template as SceneObject)!, parent.Owner);
}
