using Korvex.Engine;
using Korvex.Engine.Assets;

namespace Korvex.Quendel.Core.Utilities;

/// <summary>A preset of a component's authored values, which can be applied to other components of that type.</summary>
public class Template : DataAsset
{
    [Authored]
    private string _serializedData = "";

    public void Save(Component behaviour) => _serializedData = AuthoredJson.Write(behaviour);

    /// <summary>Values that the template does not have stay as they are.</summary>
    public void Apply(Component behaviour) => AuthoredJson.Apply(behaviour, _serializedData);

    public bool Equals(Component behaviour) => AuthoredJson.Write(behaviour) == _serializedData;
}
