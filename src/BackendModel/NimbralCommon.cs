namespace Nimbral.Common;

/// <summary>Marks this library, for callers that look for its record types.</summary>
public sealed class NimbralCommon;
