using Korvex.Engine;
using Korvex.Engine.Assets;

namespace Korvex.Quendel.Core.Utilities;

/// <summary>The authored values of one component, kept to be put on others of its kind.</summary>
public class Template : DataAsset
{
    [Authored]
    private string _serializedData = "";

    public void Save(Component behaviour) => _serializedData = AuthoredJson.Write(behaviour);

    /// <summary>Values that the template does not have stay as they are.</summary>
    public void Apply(Component behaviour) => AuthoredJson.Apply(behaviour, _serializedData);

    public bool Equals(Component behaviour) => AuthoredJson.Write(behaviour) == _serializedData;
}
