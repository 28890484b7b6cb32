using YamlDotNet.Core;
using YamlDotNet.RepresentationModel;

namespace Korvex.Vantor.System;

/// <summary>
/// The optional file in the data folder that points the game at other servers (docs/settings.md). A party that it names replaces
/// the local one completely, so that a local key is never sent to a remote server.
/// </summary>
public sealed class ServiceSettingsFile
{
    public const string FileName = "services.yaml";

    private readonly List<string> _parties = [];
    private readonly Dictionary<string, string> _values = [];

    /// <summary>True when the backend is on another machine, so that the game needs a network.</summary>
    public bool HasRemoteBackend => _values.TryGetValue("backend.address", out var address) && !new Uri(address).IsLoopback;

    /// <summary>A missing file names no party.</summary>
    /// <exception cref="InvalidDataException">The message gives the file and line, but never a value.</exception>
    public static ServiceSettingsFile Read(DataFolders folders)
    {
        var path = folders.InPersistent(FileName);
        var file = new ServiceSettingsFile();
        if (File.Exists(path)) file.Parse(path);
        return file;
    }

    /// <summary>Combines the file with the local services' values, and logs each party that lacks a value.</summary>
    public ServiceSettings Over(IReadOnlyDictionary<string, string> local)
    {
        var values = new Dictionary<string, string>(local);
        foreach (var party in _parties)
        {
            List<string> missing = [];
            foreach (var key in ServiceSettings.Keys[party])
            {
                var name = $"{party}.{key}";
                values.Remove(name);
                if (_values.TryGetValue(name, out var value)) values.Add(name, value);
                else missing.Add(key);
            }

            if (missing.Count > 0) EngineLog.Warning($"{FileName}: '{party}' is switched off because it has no {string.Join(", ", missing)}.");
        }

        return ServiceSettings.From(values);
    }

    private void Parse(string path)
    {
        try
        {
            var yaml = new YamlStream();
            using var reader = File.OpenText(path);
            yaml.Load(reader);
            foreach (var document in yaml.Documents)
            {
                foreach (var (party, keys) in Entries(document.RootNode)) AddParty(party, keys);
            }
        }
        catch (SettingException e)
        {
            throw new InvalidDataException($"{path}({e.Line}): {e.Message}");
        }
        catch (YamlException e)
        {
            // The parser's own message may quote a secret.
            throw new InvalidDataException($"{path}({e.Start.Line}): invalid YAML or a repeated key");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidOperationException)
        {
            throw new InvalidDataException($"{path}: {e.Message}");
        }
    }

    private void AddParty(YamlNode name, YamlNode settings)
    {
        var party = Text(name);
        if (!ServiceSettings.Keys.TryGetValue(party, out var keys))
            throw new SettingException(name, $"unknown party; expected one of {string.Join(", ", ServiceSettings.Keys.Keys)}");

        _parties.Add(party);
        foreach (var (keyNode, valueNode) in Entries(settings))
        {
            var key = Text(keyNode);
            if (!keys.Contains(key)) throw new SettingException(keyNode, $"unknown key; '{party}' has {string.Join(", ", keys)}");
            var value = Text(valueNode);
            if (value.Length == 0) continue;
            var isAddress = key.EndsWith("address", StringComparison.OrdinalIgnoreCase);
            _values[$"{party}.{key}"] = isAddress ? Address(valueNode, allowsPath: party != "metrics") : value;
            if (key == "telemetryAddress" && !value.TrimEnd('/').EndsWith("/v2", StringComparison.Ordinal))
                throw new SettingException(valueNode, "this address must end in /v2");
        }

        // The game cannot run with its backend switched off.
        if (party == "backend" && !_values.ContainsKey("backend.address")) throw new SettingException(name, "'backend' needs an address");
    }

    private static string Address(YamlNode node, bool allowsPath)
    {
        if (!Uri.TryCreate(Text(node), UriKind.Absolute, out var uri) || uri.Scheme is not ("http" or "https"))
            throw new SettingException(node, "expected an address that begins with https://");
        if (uri.Scheme == "http" && !uri.IsLoopback) throw new SettingException(node, "http is allowed only for this machine; use https");
        if (uri.UserInfo.Length > 0 || uri.Query.Length > 0 || uri.Fragment.Length > 0)
            throw new SettingException(node, "an address cannot have a user name, query or fragment");
        if (!allowsPath && uri.AbsolutePath != "/") throw new SettingException(node, "this address cannot have a path");
        return uri.AbsoluteUri.TrimEnd('/') + "/";
    }

    private static IEnumerable<KeyValuePair<YamlNode, YamlNode>> Entries(YamlNode node) => node switch
    {
        YamlMappingNode map => map.Children,
        YamlScalarNode { Value: null or "" } => [],
        _ => throw new SettingException(node, "expected lines of the form 'name: value'"),
    };

    private static string Text(YamlNode node) =>
        node is YamlScalarNode scalar ? scalar.Value ?? "" : throw new SettingException(node, "expected a single value");

    private sealed class SettingException(YamlNode node, string message) : Exception(message)
    {
        public long Line { get; } = node.Start.Line;
    }
}
