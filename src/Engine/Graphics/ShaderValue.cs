/*
 * Holds one shader value of any supported type, tagged by its kind. Numbers and colours share the
 * vector, scalars using only X. Record equality covers every field, which `ShaderValues.Set`
 * relies on to detect unchanged values.
 */
using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>The type of a shader property.</summary>
public enum ShaderValueKind
{
    Float,
    Int,
    Vector,
    Color,
    Matrix,
    Texture,
}

/// <summary>One value of a material or property block.</summary>
public readonly record struct ShaderValue(ShaderValueKind Kind, Vector4 Vector, Matrix4x4 Matrix, Texture? Texture)
{
    public static ShaderValue Of(float value) => new(ShaderValueKind.Float, new Vector4(value, 0, 0, 0), default, null);

    /// <summary>
    /// The integer is stored as a float, exact up to 16,777,216 in magnitude; 16,777,217 would read
    /// back as 16,777,216.
    /// </summary>
    public static ShaderValue Of(int value) => new(ShaderValueKind.Int, new Vector4(value, 0, 0, 0), default, null);

    public static ShaderValue Of(Vector4 value) => new(ShaderValueKind.Vector, value, default, null);

    public static ShaderValue Of(Color value) => new(ShaderValueKind.Color, value.ToVector(), default, null);

    public static ShaderValue Of(in Matrix4x4 value) => new(ShaderValueKind.Matrix, default, value, null);

    public static ShaderValue Of(Texture? value) => new(ShaderValueKind.Texture, default, default, value);
}
