using Korvex.Quendel.DevCon;

namespace Korvex.Vantor.System.ServiceWrappers;

/// <summary>The developer console as a service; a no-op in release builds.</summary>
public interface IDevConsoleService : IDevConsole, IGlobalService;
