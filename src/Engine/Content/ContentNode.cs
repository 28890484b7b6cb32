using Korvex.Engine.Input;

namespace Korvex.Engine.Content;

/// <summary>What a node of a content file is.</summary>
public enum ContentNodeKind
{
    Text,
    List,
    Map,
}

/// <summary>A piece of a content file that remembers where it stands.</summary>
public sealed class ContentNode
{
    private static readonly IReadOnlyList<ContentNode> _noItems = [];
    private static readonly IReadOnlyList<(ContentNode Key, ContentNode Value)> _noEntries = [];

    public required ContentPlace Place { get; init; }

    public ContentNodeKind Kind { get; init; }

    /// <summary>Empty for lists and maps.</summary>
    public string Text { get; init; } = "";

    /// <summary>Written in quotes or as a block: a text, whatever it looks like.</summary>
    public bool IsQuoted { get; init; }

    public IReadOnlyList<ContentNode> Items { get; init; } = _noItems;

    /// <summary>In the order of the file.</summary>
    public IReadOnlyList<(ContentNode Key, ContentNode Value)> Entries { get; init; } = _noEntries;

    /// <summary>Nothing is written, or "null".</summary>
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
