using Korvex.Library.Component.ServiceLocator.Interfaces;
using Nimbral.ClientAPI;

namespace Korvex.Nimbral.Libs.Rest.Base;

/// <summary>The frame-driven transport as a bindable service.</summary>
public interface IVantorRestService : IRestService, IService;
