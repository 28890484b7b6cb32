using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Tutorial;
using ProtoBuf;

namespace Nimbral.Common.Tutorial;

/// <summary>The finished lessons of one tutorial, from which the game resumes it.</summary>
[ProtoContract]
public sealed class TutorialProgressionDto
{
    [ProtoMember(1)] public ResourceRef<TutorialResource> TutorialResourceRef { get; set; }
    [ProtoMember(2)] public List<string>? CompletedModules { get; set; }
    [ProtoMember(3)] public bool Completed { get; set; }
}
