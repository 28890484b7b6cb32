namespace Korvex.Quendel.Core;

/// <summary>Marks a component reference whose object must implement <see cref="IValueHandler"/>.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ImplementsIValueHandler : Attribute;
