using Korvex.Library.Compression;
using Korvex.Library.IO.Engine;
using Korvex.Library.Localization;
using Korvex.Library.Serializer.Protobuf;
using Korvex.Testing;

namespace Korvex.Quendel.Tests.Localization;

public sealed class LanguageFileTests
{
    [Fact]
    public void Authored_texts_survive_packing()
    {
        using var content = new ContentFolder(
            ("Resources/Loca/English.language", "[Menu, Shop]"),
            ("Texts/Menu.texts", "Menu_Play: Play\nMenu_Start: \"{tr:Menu_Play}\""),
            ("Texts/Shop.texts", "Shop_Buy: \"Buy for {price}\""));
        using var test = content.Open();
        var loader = new ResourceFileLoader { ResourcePath = "Loca/", FileName = "English" };
        var provider = new LocaProvider(
            new RecordingLogger(), new Dictionary<string, Library.IO.IDataLoader> { ["English"] = loader },
            new ZlibGZipCompressor(), new ProtobufSerializer(), new LocaCache());

        Assert.True(provider.FetchLoca("English"));
        Assert.Equal("Play", provider.Tr("English", "Menu_Start"));
        Assert.Equal("Buy for 3", provider.Tr("English", "Shop_Buy", new Dictionary<string, object> { ["price"] = 3 }));
        Assert.Same(loader.GetData(), loader.GetData());
        Assert.Empty(content.Messages);
    }

    [Fact]
    public void Errors_are_reported_with_their_source_location()
    {
        using var content = new ContentFolder(
            ("Resources/Loca/English.language", "[Menu,\n Shop]"),
            ("Texts/Menu.texts", "Menu_Play: Play\nMenu_List: [a]"),
            ("Texts/Shop.texts", "Menu_Play: Again\nShop_Lost: \"{tr:Nowhere}\""));
        using var test = content.Open();

        Assert.NotNull(new ResourceFileLoader { ResourcePath = "Loca/", FileName = "English" }.GetData());

        Assert.Contains("content/Texts/Menu.texts(2,12): a text is expected for 'Menu_List'", content.Messages);
        Assert.Contains("content/Resources/Loca/English.language(2,2): 'Menu_Play' of Shop is already defined", content.Messages);
        Assert.Contains(content.Messages, message => message.EndsWith("the text of 'Shop_Lost' refers to 'Nowhere', which is not defined"));
    }

    [Theory]
    [InlineData("German")]
    [InlineData("../Loca/English")]
    [InlineData("Sub/English")]
    public void A_name_that_escapes_the_folder_is_not_found(string name)
    {
        using var content = new ContentFolder(
            ("Resources/Loca/English.txt", "bytes"), ("Resources/Loca/Sub/English.txt", "bytes"));
        using var test = content.Open();

        Assert.Null(new ResourceFileLoader { ResourcePath = "Loca/", FileName = name }.GetData());
    }
}
