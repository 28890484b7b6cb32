using System.Numerics;
using System.Runtime.InteropServices;

namespace Korvex.Engine.Ui;

/// <summary>A vertex of a UI mesh, in the graphic's local space.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct UiVertex(
    Vector3 Position, Color32 Color, Vector2 Uv0, Vector2 Uv1 = default, Vector3 Normal = default, Vector4 Tangent = default);
