using System.Runtime.Serialization;
using Newtonsoft.Json;

namespace Korvex.Vantor.System.Persistence.Model;

/// <summary>Wraps the state of a domain whose data is all saved, so that it is initialized after loading. Not used by the game.</summary>
public sealed class PersistentDomainModel<TPersistent>
    where TPersistent : IPersistentModel, new()
{
    [JsonConstructor]
    public PersistentDomainModel()
        : this(new TPersistent())
    {
    }

    public PersistentDomainModel(TPersistent persistentModel)
    {
        PersistentModel = persistentModel;
        PersistentModel.InitializeEmpty();
    }

    [JsonProperty] public TPersistent PersistentModel { get; private set; }

    [OnDeserialized]
    public void OnDeserialized(StreamingContext context) => PersistentModel.OnDeserialized();
}
