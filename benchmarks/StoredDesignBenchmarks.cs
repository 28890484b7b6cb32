/*
 * Compares the game's serializer with the bare JSON library, in pairs for writing and reading.
 * Setup derives both the text and the token tree from one design, so the two sides of a pair
 * handle the same content.
 */
using BenchmarkDotNet.Attributes;
using Korvex.Testing.Game;
using Korvex.Vantor.Data;
using Korvex.Vantor.Utilities.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Korvex.Benchmarks;

/// <summary>
/// Serializes and deserializes a large design. Budget: 1.5 times the JSON library alone on the same text.
/// </summary>
[MemoryDiagnoser]
public class StoredDesignBenchmarks
{
    private readonly CoreDataModel _design = Designs.Make(structures: 2000, roads: 300);
    private string _text = "";
    private JToken _tokens = null!;

    [GlobalSetup]
    public void Prepare()
    {
        // The text comes first, because the tokens are parsed from it and both reading benchmarks
        // use it.
        _text = SerializationUtils.SerializeToString(_design);
        _tokens = JToken.Parse(_text);
    }

    [Benchmark]
    public string Write() => SerializationUtils.SerializeToString(_design);

    [Benchmark]
    public string WriteBare() => _tokens.ToString(Formatting.None);

    [Benchmark]
    public CoreDataModel? Read() => SerializationUtils.DeserializeFromString<CoreDataModel>(_text);

    [Benchmark]
    public JToken ReadBare() => JToken.Parse(_text);
}
