using Korvex.Engine;

namespace Korvex.Vantor.Global.CameraStack;

/// <summary>Says to which stacks the camera on this object belongs; the areas put them together when they load.</summary>
public sealed class CameraStackInfo : Component
{
    private const string DefaultName = "Default";

    [Authored] private CameraStackEntry[] _stackInfos = [];

    /// <summary>Entries without a name belong to one common stack.</summary>
    public CameraStackEntry[] StackInfos
    {
        get
        {
            foreach (ref var entry in _stackInfos.AsSpan())
            {
                if (string.IsNullOrEmpty(entry.StackName)) entry.StackName = DefaultName;
            }

            return _stackInfos;
        }
        set => _stackInfos = value;
    }
}
