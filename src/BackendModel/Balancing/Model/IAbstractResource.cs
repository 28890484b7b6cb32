namespace Nimbral.Common.Balancing.Model;

/// <summary>Any resource that a <see cref="ResourceRef{T}"/> can reference.</summary>
public interface IAbstractResource
{
    ResourceId Id { get; set; }
}
