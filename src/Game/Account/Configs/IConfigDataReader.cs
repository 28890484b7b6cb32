using Korvex.Engine;
using Korvex.Vantor.System.Persistence.DataAccess;

namespace Korvex.Vantor.Global.Configs;

/// <summary>The one place where code fetches the game's tuning assets.</summary>
public interface IConfigDataReader : IDataReader
{
    /// <summary>There is one asset of each type; a type without one is an error.</summary>
    T GetGlobalConfig<T>()
        where T : DataAsset;
}
