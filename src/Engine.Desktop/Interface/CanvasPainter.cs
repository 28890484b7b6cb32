using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Desktop.Rendering;
using Korvex.Engine.Graphics;
using Korvex.Engine.Ui;
using Raylib_cs;

namespace Korvex.Engine.Desktop.Interface;

/// <summary>Draws the interface over the cameras' pictures, lowest first.</summary>
internal sealed class CanvasPainter : IDrawsOnWindow
{
    private static readonly int _window = ShaderNames.Id("window");
    private static readonly int _isPremultiplied = ShaderNames.Id("isPremultiplied");

    private readonly BackdropPainter _backdrops = new();

    public void Draw(Painter painter)
    {
        var pictures = ScreenPictures.Current.Collect();
        Begin();
        for (var i = 0; i < pictures.Count; i++) Draw(pictures[i], painter);
        End();
        _backdrops.Tidy();
    }

    private static void Begin()
    {
        Rlgl.DisableDepthTest();
        Rlgl.DisableDepthMask();
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    private static void End()
    {
        Rlgl.DisableScissorTest();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableDepthMask();
    }

    private void Draw(CanvasPicture picture, Painter painter)
    {
        if (picture.Batches.Count == 0) return;
        if (picture.Gpu is not GpuCanvas copy) picture.Gpu = copy = new GpuCanvas();
        copy.Update(picture);
        for (var i = 0; i < picture.Batches.Count; i++)
        {
            var batch = picture.Batches[i];
            if (batch.Texture is { IsDestroyed: true }) continue;
            GpuProgram program;
            if (batch.Backdrop is { } backdrop)
            {
                Rlgl.DisableScissorTest();
                program = _backdrops.Prepare(painter, backdrop.Blur * backdrop.Canvas?.PixelsPerUnit ?? 0);
                Begin();
            }
            else program = Prepare(batch, painter);

            program.Set(_window, EngineHost.Current.Services.Device.ScreenSize);
            Clip(batch.Clip);
            copy.Draw(batch.First, batch.Count);
        }
    }

    private GpuProgram Prepare(in UiBatch batch, Painter painter)
    {
        var material = EngineObject.IsMissing(batch.Material) ? Graphic.DefaultMaterial : batch.Material;
        var texture = painter.Upload(batch.Texture);
        var program = ProgramSet.For(material.Shader, ShaderPass.Own, material.Keywords.Count == 0 ? null : material.Keywords);
        program.Use();
        MaterialValues.Set(painter, program, material, null);
        program.SetTexture(Names.MainTexture, texture);
        program.Set(_isPremultiplied, batch.Texture is { IsPremultiplied: true } ? 1f : 0f);
        return program;
    }

    private static void Clip(Rect? clip)
    {
        if (clip is not { } rect)
        {
            Rlgl.DisableScissorTest();
            return;
        }

        var (left, bottom) = ((int)MathF.Round(rect.XMin), (int)MathF.Round(rect.YMin));
        Rlgl.EnableScissorTest();
        Rlgl.Scissor(left, bottom, Math.Max(0, (int)MathF.Round(rect.XMax) - left), Math.Max(0, (int)MathF.Round(rect.YMax) - bottom));
    }
}
