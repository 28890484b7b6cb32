using Korvex.Vantor.Data;

namespace Korvex.Vantor.System.Persistence.Model;

/// <summary>The persistent part of a domain's state.</summary>
public interface IPersistentModel : IDataModel
{
    /// <summary>Initializes a new, empty model.</summary>
    void InitializeEmpty();

    /// <summary>Completes initialization after deserialization.</summary>
    void OnDeserialized();
}
