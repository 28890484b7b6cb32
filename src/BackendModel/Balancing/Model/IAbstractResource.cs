namespace Nimbral.Common.Balancing.Model;

/// <summary>Whatever a <see cref="ResourceRef{T}"/> can point to.</summary>
public interface IAbstractResource
{
    ResourceId Id { get; set; }
}
