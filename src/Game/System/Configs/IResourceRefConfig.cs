namespace Korvex.Vantor.Global.Configs;

/// <summary>Marks the configuration of one balancing resource, such as a kind of road or of structure.</summary>
public interface IResourceRefConfig;
