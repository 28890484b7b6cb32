using Korvex.Vantor.Data;

namespace Korvex.Vantor.System.Persistence.Model;

/// <summary>Transient state that does not depend on a persistent model.</summary>
public interface ISimpleTransientModel : IDataModel
{
    void Initialize();
}
