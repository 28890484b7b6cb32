namespace Korvex.Vantor.System.AssetLoading;

/// <summary>Instantiates a template given either as a scene object or as one of its components.</summary>
internal static class TemplateCopies
{
    /// <summary>Throws when the template is null.</summary>
    public static T Make<T>(T? template, Transform parent)
        where T : class =>
        template is Component component
            ? (T)(object)Templates.Instantiate(component, parent.Owner)
            : (T)(object)Templates.Instantiate((template as SceneObject)!, parent.Owner);
}
