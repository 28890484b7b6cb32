namespace Nimbral.Common.Balancing.Model.Attributes;

/// <summary>Marks a resource class whose items are kept one by one instead of in a number.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class NotStackableAttribute : Attribute;
