/*
 * Keeps the transient model in step with the persistent one, both at construction and after
 * loading. Json.NET runs the parameterless constructor, fills PersistentModel, then calls
 * OnDeserialized.
 */
using System.Runtime.Serialization;
using Newtonsoft.Json;

namespace Korvex.Vantor.System.Persistence.Model;

/// <summary>Holds a domain's persistent and transient models. The transient model is rebuilt after each load.</summary>
public sealed class DomainModel<TPersistent, TTransient>
    where TPersistent : IPersistentModel, new()
    where TTransient : ITransientModel<TPersistent>, new()
{
    [JsonConstructor]
    public DomainModel()
        : this(new TPersistent(), new TTransient())
    {
    }

    public DomainModel(TPersistent persistentModel, TTransient transientModel)
    {
        PersistentModel = persistentModel;
        // Must precede the transient Initialize, which receives this model.
        PersistentModel.InitializeEmpty();
        TransientModel = transientModel;
        TransientModel.Initialize(persistentModel);
    }

    /// <summary>
    /// The attribute lets Json.NET use the private setter.
    /// </summary>
    [JsonProperty] public TPersistent PersistentModel { get; private set; }

    [JsonIgnore] public TTransient TransientModel { get; set; }

    [OnDeserialized]
    public void OnDeserialized(StreamingContext context)
    {
        PersistentModel.OnDeserialized();
        // Drops the instance that the constructor initialized from the still empty model.
        TransientModel = new TTransient();
        TransientModel.Initialize(PersistentModel);
    }
}
