/*
 * Stores shader values in two parallel arrays, of which only the first `Count` slots are live. The
 * typed setters wrap their argument and go through `Set`, which replaces or appends and raises
 * `Version`. The typed getters go through the virtual `Get`, so a subclass's fallback reaches them
 * but not `TryGet`.
 */
using System.Numerics;

namespace Korvex.Engine.Graphics;

/// <summary>A small set of shader property values, searched linearly by id.</summary>
public class ShaderValues
{
    private int[] _ids = [];
    private ShaderValue[] _values = [];

    public int Count { get; private set; }

    /// <summary>Incremented on every change.</summary>
    public int Version { get; private set; }

    /// <summary>Changes with the values and with the contents of their textures.</summary>
    internal int Stamp
    {
        get
        {
            // Summed on each read, because a texture's contents can change without a call to
            // `Set`.
            var stamp = Version;
            for (var i = 0; i < Count; i++)
                if (_values[i].Texture is { } texture) stamp += texture.Version;
            return stamp;
        }
    }

    public bool TryGet(int id, out ShaderValue value)
    {
        // The search stops at `Count`, since slots beyond it may hold stale ids after a `Clear`.
        var index = Array.IndexOf(_ids, id, 0, Count);
        value = index < 0 ? default : _values[index];
        return index >= 0;
    }

    public void Set(int id, in ShaderValue value)
    {
        var index = Array.IndexOf(_ids, id, 0, Count);
        if (index < 0)
        {
            index = Count++;
            if (Count > _ids.Length)
            {
                // `Count` already includes the new entry: the first makes room for 4, the fifth
                // for 10. The second array takes its length from the first to keep the indices
                // aligned.
                Array.Resize(ref _ids, Math.Max(4, Count * 2));
                Array.Resize(ref _values, _ids.Length);
            }

            _ids[index] = id;
        }
        else if (_values[index] == value) return;

        // Reached for new ids, even with a default value, and for changed values; an equal value
        // has returned without raising `Version`.
        _values[index] = value;
        Version++;
    }

    public void Clear()
    {
        // The arrays are kept for reuse, so old texture references remain until overwritten.
        Count = 0;
        Version++;
    }

    public void CopyFrom(ShaderValues other)
    {
        // Starting from zero drops ids that the source lacks. Copying three entries raises
        // `Version` by four; the last step also marks a copy from an empty source.
        Count = 0;
        for (var i = 0; i < other.Count; i++) Set(other._ids[i], other._values[i]);
        Version++;
    }

    public void SetFloat(string name, float value) => Set(ShaderNames.Id(name), ShaderValue.Of(value));

    public void SetFloat(int id, float value) => Set(id, ShaderValue.Of(value));

    public void SetInt(string name, int value) => Set(ShaderNames.Id(name), ShaderValue.Of(value));

    public void SetVector(string name, Vector4 value) => Set(ShaderNames.Id(name), ShaderValue.Of(value));

    public void SetVector(int id, Vector4 value) => Set(id, ShaderValue.Of(value));

    public void SetColor(string name, Color value) => Set(ShaderNames.Id(name), ShaderValue.Of(value));

    public void SetColor(int id, Color value) => Set(id, ShaderValue.Of(value));

    public void SetMatrix(int id, in Matrix4x4 value) => Set(id, ShaderValue.Of(value));

    public void SetTexture(string name, Texture? value) => Set(ShaderNames.Id(name), ShaderValue.Of(value));

    public void SetTexture(int id, Texture? value) => Set(id, ShaderValue.Of(value));

    /// <summary>
    /// Without a fallback, an unset name yields 0.
    /// </summary>
    public float GetFloat(string name) => Get(name).Vector.X;

    /// <summary>
    /// The cast truncates towards zero, so a stored 2.7 reads as 2.
    /// </summary>
    public int GetInt(string name) => (int)Get(name).Vector.X;

    public Color GetColor(string name) => Color.From(Get(name).Vector);

    public Matrix4x4 GetMatrix(string name) => Get(name).Matrix;

    public Texture? GetTexture(string name) => Get(name).Texture;

    /// <summary>Returns the stored value; subclasses may supply a fallback.</summary>
    protected virtual ShaderValue Get(string name) => TryGet(ShaderNames.Id(name), out var value) ? value : default;
}
