using Korvex.Vantor.Data;

namespace Korvex.Vantor.System.Persistence.Model;

/// <summary>State that is never stored and needs no stored part.</summary>
public interface ISimpleTransientModel : IDataModel
{
    void Initialize();
}
