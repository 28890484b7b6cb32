namespace Korvex.Vantor.Global.CameraStack;

/// <summary>Defines which stacks this object's camera belongs to. Areas build the stacks when they load.</summary>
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
