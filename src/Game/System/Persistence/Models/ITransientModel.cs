using Korvex.Vantor.Data;

namespace Korvex.Vantor.System.Persistence.Model;

/// <summary>The part of a domain's state that is rebuilt from the persistent model on each load.</summary>
public interface ITransientModel<in TPersistent> : IDataModel
{
    void Initialize(TPersistent persistentModel);
}
