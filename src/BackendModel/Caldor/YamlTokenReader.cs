/*
 * Lets code that consumes a JsonReader load YAML. Each Read call advances the YAML parser to the
 * next event with a JSON counterpart and publishes it through SetToken. A stack of open
 * containers, together with the reader's state, tells keys from values, since YAML reports both as
 * scalars.
 */
using Newtonsoft.Json;
using YamlDotNet.Core;
using YamlDotNet.Core.Events;

namespace Nimbral.Common.Caldor;

/// <summary>
/// Presents a YAML document as a JSON reader. Every scalar is read as a string and keeps its line number for error
/// messages.
/// </summary>
internal sealed class YamlTokenReader(TextReader text) : JsonReader, IJsonLineInfo
{
    private readonly Parser _parser = new(text);
    private readonly Stack<bool> _isMapping = new();

    public int LineNumber => (int)(_parser.Current?.Start.Line ?? 0);

    public int LinePosition => (int)(_parser.Current?.Start.Column ?? 0);

    public bool HasLineInfo() => _parser.Current is not null;

    public override bool Read()
    {
        // Stream start, document start and other events without a JSON counterpart match no case,
        // so the loop passes over them.
        while (_parser.MoveNext())
        {
            switch (_parser.Current)
            {
                case MappingStart:
                    return Enter(JsonToken.StartObject, isMapping: true);
                case SequenceStart:
                    return Enter(JsonToken.StartArray, isMapping: false);
                case MappingEnd:
                    return Leave(JsonToken.EndObject);
                case SequenceEnd:
                    return Leave(JsonToken.EndArray);
                case Scalar scalar:
                    return Take(scalar);
                case AnchorAlias alias:
                    throw new YamlException(alias.Start, alias.End, "Aliases are not supported");
                // Ends reading after the first document.
                case DocumentEnd:
                    return false;
            }
        }

        return false;
    }

    private bool Enter(JsonToken token, bool isMapping)
    {
        _isMapping.Push(isMapping);
        SetToken(token);
        return true;
    }

    private bool Leave(JsonToken token)
    {
        _isMapping.Pop();
        SetToken(token);
        return true;
    }

    private bool Take(Scalar scalar)
    {
        // In a mapping, a scalar is a key unless a key was just published. For "a: b", "a" sets
        // the Property state, so "b" becomes the value. Testing this before IsNull keeps a key
        // spelled "null" a property name.
        if (_isMapping.TryPeek(out var isMapping) && isMapping && CurrentState != State.Property)
            SetToken(JsonToken.PropertyName, scalar.Value);
        else if (IsNull(scalar))
            SetToken(JsonToken.Null);
        else
            SetToken(JsonToken.String, scalar.Value);
        return true;
    }

    /// <summary>
    /// Only unquoted scalars count as null; a quoted "null" or "" stays a string.
    /// </summary>
    private static bool IsNull(Scalar scalar) =>
        scalar.Style == ScalarStyle.Plain && scalar.Value is "" or "~" or "null" or "Null" or "NULL";
}
