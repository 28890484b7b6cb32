using System.ComponentModel.DataAnnotations;
using Newtonsoft.Json.Linq;

namespace Nimbral.Common.Caldor;

/// <summary>The raw data of a resource file, before it is parsed into a resource object.</summary>
public sealed class CaldorResource
{
    [Required] public Guid Id { get; set; }
    [Required] public string Type { get; set; } = "";
    [Required] public JObject Data { get; set; } = [];
}

/// <summary>All resources of one revision of the content repository. Not used by the game.</summary>
public sealed class CaldorResourceResponse
{
    [Required] public string Sha { get; set; } = "";
    [Required] public List<CaldorResource> Resources { get; set; } = [];
}
