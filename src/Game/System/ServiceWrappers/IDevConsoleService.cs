using Korvex.Library.Component.ServiceLocator.Interfaces;
using Korvex.Quendel.DevCon;

namespace Korvex.Vantor.System.ServiceWrappers;

/// <summary>The developer console as a service; in a release one that does nothing.</summary>
public interface IDevConsoleService : IDevConsole, IGlobalService;
