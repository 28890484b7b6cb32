using Korvex.Library.Component.ServiceLocator.Interfaces;
using Nimbral.ClientAPI;

namespace Korvex.Nimbral.Libs.Rest.Base;

/// <summary>The frame-driven transport as the game binds it.</summary>
public interface IVantorRestService : IRestService, IService;
