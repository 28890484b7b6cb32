namespace Nimbral.Common.Promotions;

/// <summary>Marks a property that a promotion takes as its parameter. Not used by the game.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class PromotionParameterAttribute : Attribute;
