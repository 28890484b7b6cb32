namespace Korvex.Engine;

/// <summary>The hooks a component type may override. Only overridden ones are ever called.</summary>
[Flags]
internal enum Hooks
{
    None = 0,
    Created = 1,
    Enabled = 2,
    Disabled = 4,
    Started = 8,
    FixedStep = 16,
    Update = 32,
    LateUpdate = 64,
    Destroyed = 128,
    Quitting = 256,
    TransformChanged = 512,
    ChildrenChanged = 1024,
    RectChanged = 2048,
    GroupChanged = 4096,
    CanvasSwitched = 8192,
    ValuesAnimated = 16384,
}
