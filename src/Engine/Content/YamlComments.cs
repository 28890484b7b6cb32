using YamlDotNet.Core;
using YamlDotNet.Core.Events;
using Comment = YamlDotNet.Core.Tokens.Comment;

namespace Korvex.Engine.Content;

/// <summary>Carries a file's comments over when the file is written anew from its values.</summary>
internal static class YamlComments
{
    /// <summary>Marks the part of a file that a tool has generated. The note is dropped, because it no longer holds.</summary>
    private const string GeneratedNote = "written by tools/";

    /// <summary>Returns the new text with the old one's comments at the same fields. Those of a field that is gone move to its parent.</summary>
    public static string Carry(string oldText, string newText)
    {
        List<(string Text, int Line, bool IsInline)> comments;
        List<(string Path, int Line)> oldNodes;
        try
        {
            comments = FindComments(oldText);
            if (comments.Count == 0) return newText;
            oldNodes = FindNodes(oldText);
        }
        catch (Exception exception) when (exception is YamlException or InvalidOperationException)
        {
            return newText; // The old file was not valid, so there is nothing to assign them to.
        }

        var lines = newText.TrimEnd('\n').Split('\n');
        var lineOf = new Dictionary<string, int>();
        foreach (var (path, line) in FindNodes(newText)) lineOf.TryAdd(path, line);
        var above = new List<string>[lines.Length + 1];
        foreach (var (text, line, isInline) in comments)
        {
            var anchor = isInline ? oldNodes.FindIndex(node => node.Line == line) : oldNodes.FindIndex(node => node.Line > line);
            if (anchor < 0 && isInline) anchor = oldNodes.FindLastIndex(node => node.Line < line);
            var target = anchor >= 0 ? FindLine(lineOf, oldNodes[anchor].Path) : isInline ? 0 : lines.Length;
            if (isInline) lines[target] += $"  {text}";
            else (above[target] ??= []).Add(text);
        }

        var result = new List<string>();
        for (var i = 0; i <= lines.Length; i++)
        {
            var indent = i < lines.Length ? lines[i][..^lines[i].TrimStart(' ').Length] : "";
            foreach (var text in above[i] ?? []) result.Add(indent + text);
            if (i < lines.Length) result.Add(lines[i]);
        }

        return string.Join('\n', result) + "\n";
    }

    /// <summary>The line of a field, or else of the closest parent that the new file has.</summary>
    private static int FindLine(Dictionary<string, int> lineOf, string path)
    {
        while (path.Length > 0)
        {
            if (lineOf.TryGetValue(path, out var line)) return line;
            path = path[..path.LastIndexOf('\n')];
        }

        return 0;
    }

    private static List<(string Text, int Line, bool IsInline)> FindComments(string text)
    {
        var comments = new List<(string Text, int Line, bool IsInline)>();
        var lines = text.Split('\n');
        var scanner = new Scanner(new StringReader(text), skipComments: false);
        while (scanner.MoveNext())
        {
            if (scanner.Current is not Comment comment) continue;
            var line = (int)comment.Start.Line - 1;
            var written = lines[line][((int)comment.Start.Column - 1)..].TrimEnd();
            if (!written.Contains(GeneratedNote, StringComparison.Ordinal)) comments.Add((written, line, comment.IsInline));
        }

        return comments;
    }

    /// <summary>All fields and list items in the order of the file. A path joins their keys and numbers by line breaks.</summary>
    private static List<(string Path, int Line)> FindNodes(string text)
    {
        var nodes = new List<(string Path, int Line)>();
        var parser = new Parser(new StringReader(text));
        parser.Consume<StreamStart>();
        if (parser.TryConsume<DocumentStart>(out _)) Visit("");
        return nodes;

        void Visit(string path)
        {
            if (parser.TryConsume<MappingStart>(out _))
            {
                while (!parser.TryConsume<MappingEnd>(out _))
                {
                    var key = parser.Consume<Scalar>();
                    VisitChild($"{path}\n{key.Value}", key);
                }
            }
            else if (parser.TryConsume<SequenceStart>(out _))
            {
                for (var i = 0; !parser.TryConsume<SequenceEnd>(out _); i++) VisitChild($"{path}\n{i}", parser.Current!);
            }
            else
            {
                parser.SkipThisAndNestedEvents();
            }
        }

        void VisitChild(string path, ParsingEvent start)
        {
            nodes.Add((path, (int)start.Start.Line - 1));
            Visit(path);
        }
    }
}
