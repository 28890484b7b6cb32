namespace Korvex.Engine.Content;

/// <summary>The type of a YAML node.</summary>
public enum ContentNodeKind
{
    Text,
    List,
    Map,
}

/// <summary>A YAML node with its source location.</summary>
public sealed class ContentNode
{
    private static readonly IReadOnlyList<ContentNode> _noItems = [];
    private static readonly IReadOnlyList<(ContentNode Key, ContentNode Value)> _noEntries = [];

    public required ContentLocation Place { get; init; }

    public ContentNodeKind Kind { get; init; }

    /// <summary>Empty for lists and maps.</summary>
    public string Text { get; init; } = "";

    /// <summary>True for quoted and block scalars, which are always strings.</summary>
    public bool IsQuoted { get; init; }

    public IReadOnlyList<ContentNode> Items { get; init; } = _noItems;

    /// <summary>In file order.</summary>
    public IReadOnlyList<(ContentNode Key, ContentNode Value)> Entries { get; init; } = _noEntries;

    /// <summary>True for an empty value, "~" or "null".</summary>
    public bool IsEmpty => Kind == ContentNodeKind.Text && !IsQuoted && Text is "" or "~" or "null";

    public ContentNode? this[string key]
    {
        get
        {
            foreach (var (name, value) in Entries)
                if (name.Text == key) return value;
            return null;
        }
    }
}
