using System.Numerics;
using Korvex.Engine.Desktop.Gpu;
using Korvex.Engine.Graphics;
using Raylib_cs;

namespace Korvex.Engine.Desktop.Rendering;

/// <summary>Runs the drawing passes that code outside the cameras has written down.</summary>
internal sealed class CommandPainter
{
    private readonly Painter _painter;
    private readonly PicturePass _passes = new();
    private readonly ListPainter _list;
    private readonly DrawList _single = new();
    private readonly Action<GpuProgram> _prepare;
    private Matrix4x4 _viewProjection;

    public CommandPainter(Painter painter)
    {
        _painter = painter;
        _list = new ListPainter(painter);
        _prepare = p => p.Set(Names.ViewProjection, _viewProjection);
    }

    public void Execute(DrawCommands commands)
    {
        foreach (var command in commands.Commands)
        {
            switch (command.Kind)
            {
                case DrawCommandKind.Begin:
                    _painter.Target(command.Target!).Begin();
                    _viewProjection = command.Matrix;
                    break;
                case DrawCommandKind.Wipe:
                    Painter.Wipe(command.Color);
                    break;
                case DrawCommandKind.Copy:
                    Copy(command);
                    break;
                case DrawCommandKind.Draw:
                    _single.Clear();
                    _single.Add(command.Mesh!, command.Part, command.Material!, null, command.Placements, 0);
                    _list.Begin(_single);
                    _list.DrawOpaque(_single, ShaderPass.Own, _prepare);
                    break;
                default:
                    throw new InvalidOperationException($"Nothing draws a {command.Kind}.");
            }
        }

        _painter.BeginWindow();
    }

    private void Copy(DrawCommand command)
    {
        var source = _painter.Upload(command.Source);
        _painter.Target(command.Target!).Begin();
        if (command.Field is { } field) Rlgl.Viewport((int)field.X, (int)field.Y, (int)field.Width, (int)field.Height);
        var shader = command.Material?.Shader ?? StandardShaders.Get("Copy");
        var program = ProgramSet.For(shader, ShaderPass.Own, command.Material?.Keywords);
        program.Use();
        if (command.Material is { } through) MaterialValues.Set(_painter, program, through, null);
        program.SetTexture(Names.MainTexture, source);
        _passes.Draw();
    }
}
