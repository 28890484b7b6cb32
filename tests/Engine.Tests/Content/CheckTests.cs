/*
 * Runs ContentCheck over a folder with one mistake or more in most of its files and compares the
 * complete list of messages. Reading the catalogue and running the check both report into the
 * folder's problems, so the list covers both stages. The messages are sorted ordinally, capitals
 * before small letters, which makes the comparison independent of the order in which files are
 * visited.
 */
using Korvex.Engine.Content;
using Korvex.Testing;

namespace Korvex.Engine.Tests.Content;

public sealed class CheckTests
{
    [Fact]
    public void Every_file_is_loaded_and_every_error_reported()
    {
        using var folder = new ContentFolder(
            ("First.scene", "objects: [{ template: Lamp }]"),
            ("A/Lamp.template", "components: [Light, { type: Animator, _controller: { asset: Blinking } }]"),
            ("A/Dark.asset", "type: Theme\n_szie: 3"),
            ("B/Dark.asset", "type: Theme"),
            ("B/Late.asset", "type: Theme\n_size: 1\naddress: Never"),
            ("B/picture.psd", "?"),
            ("B/assets.yaml", "files: { gone.png: {} }"),
            ("Blinking.animator", "layers: { Base: { states: { On: { clip: { length: 1, events: [{ at: 0.5, call: Blnik }] } } }, trnsitions: [] } }"));
        using var host = new TestHost();

        // No scene is opened: the check itself has to load each file, including those that no
        // scene uses.
        new ContentCheck(ContentCatalogue.Read(folder.Path, folder.Problems)).Run();

        // An unknown key is located at the key, as 'trnsitions' at column 96, but a missing file
        // at the value after its name, as column 20 for 'gone.png'. The bad event appears twice
        // because Lamp is checked as a template and again where First.scene places it.
        Assert.Equal(
        [
            "content/A/Dark.asset(1,1): content/B/Dark.asset has the address 'Dark' too",
            "content/A/Dark.asset(2,1): Theme has no field '_szie'",
            "content/A/Lamp.template(1,1): Lamp plays Blinking.On, whose event 'Blnik' has no receiver",
            "content/B/Dark.asset(1,1): content/A/Dark.asset has the address 'Dark' too",
            "content/B/Late.asset(3,10): the catalogue reads addresses only at the top of a file, before any field",
            "content/B/assets.yaml(1,20): there is no file 'gone.png' here",
            "content/B/picture.psd(1,1): there is no loader for '.psd' files",
            "content/Blinking.animator(1,96): unknown key 'trnsitions'; expected one of start, states, transitions",
            "content/First.scene(1,1): Lamp plays Blinking.On, whose event 'Blnik' has no receiver",
            "content/project.yaml(1,1): there is no scene 'Second'",
        ], folder.Messages.Order(StringComparer.Ordinal));
    }
}
