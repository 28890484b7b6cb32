using Korvex.Vantor.System.Persistence.Model;

namespace Korvex.Vantor.Data;

/// <summary>The model of areas that keep no data.</summary>
public sealed class SimpleSceneDataModel : IGameAreaModel;
