namespace Nimbral.Common;

/// <summary>Marker type for locating this assembly.</summary>
public sealed class NimbralCommon;
