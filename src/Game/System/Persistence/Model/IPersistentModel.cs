using Korvex.Vantor.Data;

namespace Korvex.Vantor.System.Persistence.Model;

/// <summary>The stored part of a domain's state.</summary>
public interface IPersistentModel : IDataModel
{
    /// <summary>Makes a new model usable.</summary>
    void InitializeEmpty();

    /// <summary>Finishes a model that was just read.</summary>
    void OnDeserialized();
}
