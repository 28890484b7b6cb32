using ProtoBuf;

namespace Nimbral.Common.Tutorial.Cheat;

/// <summary>Sets a tutorial's progress outright.</summary>
[ProtoContract]
public sealed class SetTutorialProgressionRequest
{
    [ProtoMember(1)] public List<string>? CompletedModules { get; set; }
    [ProtoMember(2)] public bool Completed { get; set; }
}
