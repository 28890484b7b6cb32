namespace Nimbral.Common.Balancing.Model.Attributes;

/// <summary>Marks a resource class whose items are stored as individual entries instead of a stack. Not used by the game.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class NotStackableAttribute : Attribute;
