using ProtoBuf;

namespace Nimbral.Common.Tutorial.Cheat;

/// <summary>Overwrites a tutorial's progress. Not used by the game.</summary>
[ProtoContract]
public sealed class SetTutorialProgressionRequest
{
    [ProtoMember(1)] public List<string>? CompletedModules { get; set; }
    [ProtoMember(2)] public bool Completed { get; set; }
}
