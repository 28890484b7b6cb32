using System.Collections;
using System.Reflection;
using Korvex.Testing.Game;
using Nimbral.ClientAPI;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Tutorial;
using Nimbral.Common.Caldor;
using Vantor.Common.Balancing.Model.Brush;
using Vantor.Common.Balancing.Model.Challenge;
using Vantor.Common.Balancing.Model.Fake;
using Vantor.Common.Balancing.Model.Road;
using Vantor.Common.Balancing.Model.Structure;
using Vantor.Common.Balancing.Model.Tag;

namespace Nimbral.Tests.Server;

public sealed class BalancingContentTests
{
    private static readonly string _folder = Path.Combine(TestServer.Content, "balancing");

    private static readonly List<AbstractResource> _resources =
        new CaldorResourceConverter(refuseUnknownKeys: true, typeof(StructureResource).Assembly).GetResource(Path.Combine(_folder, "standard"));

    [Fact]
    public void Every_reference_names_a_resource_of_its_class()
    {
        var byId = _resources.ToDictionary(resource => resource.Id.Guid);

        var dangling = _resources.SelectMany(resource => References(resource).Where(reference => !Fits(reference)).Select(
            reference => $"{resource.GetType().Name} {resource.Name}: {reference.Class.Name} {reference.Id}"));

        Assert.Empty(dangling);

        bool Fits((Type Class, Guid Id) reference) =>
            reference.Id == Guid.Empty || (byId.TryGetValue(reference.Id, out var found) && found.GetType().IsAssignableTo(reference.Class));
    }

    [Fact]
    public void Every_name_has_its_text()
    {
        var texts = Directory.GetFiles(Path.Combine(TestServer.Content, "Texts"), "English_*.texts").SelectMany(File.ReadLines)
            .Select(line => line.Split(':')[0]).ToHashSet();
        var missing = _resources.SelectMany(resource => TextsOf(resource).Where(id => id is null || !texts.Contains(id)).Select(
            id => $"{resource.GetType().Name} {resource.Name}: {id ?? "an id is missing"}"));

        Assert.Empty(missing);

        static string?[] TextsOf(AbstractResource resource) => resource switch
        {
            ChallengeResource challenge => [$"{challenge.LocaId}_Name", $"{challenge.LocaId}_Desc", challenge.LocationLocaId],
            StructureResource structure => [structure.NameLocaId],
            RoadResource road => [road.LocaId],
            BrushResource brush => [brush.LocaId],
            AbstractTagResource tag => [tag.LocaId],
            TagGroupResource group => [group.LocaId],
            _ => [],
        };
    }

    [Fact]
    public void The_error_for_an_unclosed_bracket_names_the_file()
    {
        var path = Path.GetTempFileName();
        File.WriteAllText(path, "Prices: [1, 2\nName: Oak\n");

        var error = Assert.Throws<InvalidDataException>(() => new CaldorResourceReader().ReadFile(path));

        File.Delete(path);
        Assert.StartsWith(path, error.Message);
    }

    [Fact]
    public void Every_house_design_has_a_picture_of_its_own()
    {
        var designs = new CaldorResourceReader().ReadFile(Path.Combine(_folder, "House.yaml")).Data.SelectTokens("Challenges[*].Designs[*]").ToList();
        var pictures = designs.Select(design => File.ReadAllBytes(Path.Combine(_folder, "pictures", (string)design["Picture"]!)));
        var players = _resources.OfType<FakeUserResource>().ToDictionary(player => player.Id.ToString(), player => player.Name!);

        Assert.Equal(designs.Count, pictures.Select(Convert.ToBase64String).Distinct().Count());
        Assert.All(designs, design => Assert.EndsWith(" (bot)", players[(string)design["Author"]!]));
    }

    [Fact]
    public async Task A_version_with_an_invalid_file_is_skipped_and_a_tutorial_pays_once()
    {
        await using var server = await TestServer.Start(content: folder =>
        {
            CopyVersion(folder, "standard", "faulty");
            File.WriteAllText(Path.Combine(folder, "balancing", "faulty", "ItemResource", "Coins.yaml"), "Id: 9cf238fa-f637-438b-8b5a-a4520572e20f\nNmae: Coins");
            var lessons = Directory.CreateDirectory(Path.Combine(folder, "balancing", "standard", "TutorialResource")).FullName;
            File.WriteAllText(Path.Combine(lessons, "Lessons.yaml"), """
                Id: 8a0f5c52-5f0b-4b5c-9d46-2f9f3f1f0c11
                Name: Lessons
                Rewards: [{ ResourceRef: 9cf238fa-f637-438b-8b5a-a4520572e20f, Quantity: 100 }]
                Modules:
                  - { Name: Roads, Rewards: [{ ResourceRef: 9cf238fa-f637-438b-8b5a-a4520572e20f, Quantity: 10 }] }
                  - { Name: Houses }
                """);
        });
        server.ExpectsErrors = true;
        using var player = await server.NewPlayer();
        var tutorial = ResourceRef<TutorialResource>.Of("8a0f5c52-5f0b-4b5c-9d46-2f9f3f1f0c11");

        Assert.False((await player.Tutorial.MarkTutorialProgression(tutorial, "Roads")).TutorialProgression!.Completed);
        Assert.True((await player.Tutorial.MarkTutorialProgression(tutorial, "Houses")).TutorialProgression!.Completed);
        await player.Tutorial.MarkTutorialProgression(tutorial, "Roads");
        var error = await Assert.ThrowsAsync<Error>(() => player.Tutorial.MarkTutorialProgression(tutorial, "Rivers"));

        Assert.Equal((400, 104), (error.StatusCode, error.ExceptionDTO!.Code));
        Assert.Equal(1110, await player.Count(Goods.Coins));
        Assert.Equal(["Houses", "Roads"], Assert.Single((await player.Tutorial.GetTutorialProgressions()).TutorialProgressions!).CompletedModules);
        Assert.Equal("standard", (await player.LogIn(version: "faulty")).BalancingVersion);
        Assert.Contains("ItemResource/Coins.yaml(2)", server.ReadLog());
    }

    [Fact]
    public async Task Missing_balancing_is_logged_at_start_up()
    {
        await using var server = await TestServer.Start(content: folder =>
            Directory.Move(Path.Combine(folder, "balancing", "standard"), Path.Combine(folder, "balancing", "other")));
        server.ExpectsErrors = true;

        await server.Restart();

        Assert.Contains("The balancing data cannot be read", server.ReadLog());
    }

    private static void CopyVersion(string content, string from, string to)
    {
        var source = Path.Combine(content, "balancing", from);
        foreach (var file in Directory.GetFiles(source, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(content, "balancing", to, Path.GetRelativePath(source, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    /// <summary>All references at any depth, with their declared target class.</summary>
    private static IEnumerable<(Type Class, Guid Id)> References(object record)
    {
        foreach (var property in record.GetType().GetProperties(BindingFlags.Public | BindingFlags.Instance).Where(property => property.GetIndexParameters().Length == 0))
        {
            var value = property.GetValue(record);
            var values = value is IEnumerable list and not string ? list.Cast<object?>() : [value];
            foreach (var inner in values.OfType<object>().Where(inner => inner.GetType().Namespace?.Contains("Common") == true))
            {
                var type = inner.GetType();
                if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(ResourceRef<>))
                    yield return (type.GetGenericArguments()[0], (Guid)type.GetProperty("Guid")!.GetValue(inner)!);
                else if (!type.IsEnum && inner is not ResourceId)
                {
                    foreach (var reference in References(inner))
                        yield return reference;
                }
            }
        }
    }
}
