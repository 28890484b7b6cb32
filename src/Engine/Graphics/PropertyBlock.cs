namespace Korvex.Engine.Graphics;

/// <summary>
/// Values of a single renderer. They beat its material's, which stays untouched and shared. Copy a renderer's block
/// out, change one value, give it back: the others survive.
/// </summary>
public sealed class PropertyBlock : ShaderValues;
