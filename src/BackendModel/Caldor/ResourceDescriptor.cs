using Newtonsoft.Json.Linq;

namespace Nimbral.Common.Caldor;

/// <summary>Identity of one resource file. Two descriptors are the same when their ids are.</summary>
public sealed class ResourceDescriptor : IEquatable<ResourceDescriptor>
{
    public Guid Id { get; set; }

    /// <summary>The file's name without its extension.</summary>
    public string Name { get; set; } = "";

    /// <summary>The name of the folder that holds the file, which is the resource's class.</summary>
    public string Type { get; set; } = "";

    public bool Equals(ResourceDescriptor? other) => other is not null && Id == other.Id;

    public override bool Equals(object? obj) => Equals(obj as ResourceDescriptor);

    public override int GetHashCode() => Id.GetHashCode();
}

/// <summary>A resource file's identity together with its keys and values.</summary>
public sealed class ResourceDescriptorDTO
{
    public Guid Id { get; set; }
    public string Name { get; set; } = "";
    public string Type { get; set; } = "";
    public JObject Data { get; set; } = [];
}
