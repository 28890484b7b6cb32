namespace Korvex.Vantor.System.Controllers;

/// <summary>
/// Marks a field of a controller that receives a service, data reader or framework object before the controller is initialized.
/// The field has exactly the type under which the object is bound.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InjectAttribute : Attribute
{
    /// <summary>Leaves the field null in areas that lack the service. Otherwise the controller fails to initialize there.</summary>
    public bool Optional { get; init; }
}
