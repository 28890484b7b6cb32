using Korvex.Vantor.Data;

namespace Korvex.Vantor.System.Persistence.Model;

/// <summary>The part of a domain's state that is built anew from the stored part at each start.</summary>
public interface ITransientModel<in TPersistent> : IDataModel
{
    void Initialize(TPersistent persistentModel);
}
