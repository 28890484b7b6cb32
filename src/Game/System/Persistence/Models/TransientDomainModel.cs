using System.Runtime.Serialization;
using Newtonsoft.Json;

namespace Korvex.Vantor.System.Persistence.Model;

/// <summary>Wraps the state of a domain that saves nothing, so that it is created anew after loading.</summary>
public sealed class TransientDomainModel<TTransient>
    where TTransient : ISimpleTransientModel, new()
{
    [JsonConstructor]
    public TransientDomainModel()
        : this(new TTransient())
    {
    }

    public TransientDomainModel(TTransient transientModel)
    {
        TransientModel = transientModel;
        TransientModel.Initialize();
    }

    [JsonIgnore] public TTransient TransientModel { get; set; }

    [OnDeserialized]
    public void OnDeserialized(StreamingContext context)
    {
        TransientModel = new TTransient();
        TransientModel.Initialize();
    }
}
