namespace Nimbral.Common.Promotions;

/// <summary>Marks a property that a promotion takes as its parameter.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class PromotionParameterAttribute : Attribute;
