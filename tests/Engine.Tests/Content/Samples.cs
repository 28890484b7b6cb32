using System.Numerics;
using Korvex.Engine.Assets;
using Korvex.Engine.Graphics;

namespace Korvex.Engine.Tests.Content;

/// <summary>Has a field of every type that content can set.</summary>
public sealed class Sample : SampleBase<Light>
{
    [Authored] private int _count = 7;
    [Authored("_oldTitle")] private string _title = "untitled";
    [Authored] private Color _color;
    [Authored] private Vector3 _offset;
    [Authored] private Quaternion _turn;
    [Authored] private Curve? _fade;
    [Authored] private List<Shape> _shapes = [];
    [Authored] private Weekday _day;
    [Authored] private Dictionary<string, float> _prices = [];
    [Authored] private Limits _limits = new();
    [Authored] private SceneObject? _last;
    [Authored] private ILight? _anyLight;
    [Authored] private Theme? _theme;
    [Authored] private AssetReference _later = new();
    [Authored] private int _mask;
    [Authored] private AuthoredEvent _pressed = new();
    [Authored] private AuthoredEvent<bool> _toggled = new();

    public int Count => _count;
    public string Title => _title;
    public Color Color => _color;
    public Vector3 Offset => _offset;
    public Quaternion Turn => _turn;
    public Curve? Fade => _fade;
    public List<Shape> Shapes => _shapes;
    public Weekday Day => _day;
    public Dictionary<string, float> Prices => _prices;
    public Limits Limits => _limits;
    public SceneObject? Last => _last;
    public ILight? AnyLight => _anyLight;
    public Theme? Theme => _theme;
    public AssetReference Later => _later;
    public int Mask => _mask;
    public AuthoredEvent Pressed => _pressed;
    public AuthoredEvent<bool> Toggled => _toggled;

    public SceneObject? SeenWhenCreated { get; private set; }

    protected override void OnCreated() => SeenWhenCreated = Find.First<Light>()?.Owner;
}

/// <summary>Declares an authored field in a generic base class.</summary>
public abstract class SampleBase<T> : Component where T : Component
{
    [Authored] private T? _part;

    public T? Part => _part;
}

public enum Weekday
{
    Monday,
    Tuesday,
}

public sealed class Limits
{
    public int Least = 1;
    public int Most = 9;
}

public abstract class Shape;

public sealed class Circle : Shape
{
    public float Radius;
}

public sealed class Square : Shape
{
    public float Side;
}

public interface ILight;

public sealed class Light : Component, ILight
{
    public List<string> Calls { get; } = [];

    public void Switch(bool on) => Calls.Add($"switch {on}");

    public void Say(string text) => Calls.Add($"say {text}");

    public void Say(float number) => Calls.Add($"number {number}");

    public void Blink() => Calls.Add("blink");

    internal void Hidden() => Calls.Add("hidden");
}

public sealed class Theme : DataAsset
{
    [Authored] private Theme? _parent;
    [Authored] private float _size;

    public Theme? Parent => _parent;
    public float Size => _size;
    public int Reads { get; private set; }

    public int Changes { get; private set; }

    protected internal override void OnAfterRead() => Reads++;

    protected internal override void OnChanged() => Changes++;
}
