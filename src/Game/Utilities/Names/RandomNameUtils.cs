/*
 * Composes a guest name from one first name and one surname, each drawn from its own fixed list
 * through the shared GlobalRandom. Each call therefore advances the generator that other users of
 * GlobalRandom also draw from.
 */
namespace Korvex.Vantor.Utilities;

/// <summary>Generates random names for new guests.</summary>
public static class RandomNameUtils
{
    public static readonly IReadOnlyList<string> NameList =
    [
        "Ada", "Albin", "Alma", "Anton", "Astrid", "Bela", "Bruno", "Carla", "Cleo", "Dario",
        "Edda", "Elias", "Emil", "Enya", "Fabio", "Fiona", "Flora", "Gil", "Greta", "Hanno",
        "Hedda", "Ida", "Ilja", "Ines", "Jonas", "Jule", "Kaja", "Kilian", "Lasse", "Lena",
        "Linus", "Livia", "Malte", "Mara", "Milo", "Nele", "Niko", "Nora", "Oskar", "Pia",
        "Quinn", "Rika", "Ruben", "Selma", "Silas", "Tilda", "Tom", "Vera", "Wanda", "Yara",
    ];

    public static readonly IReadOnlyList<string> SurnameList =
    [
        "Acker", "Ahorn", "Amsel", "Anger", "Bach", "Berger", "Birke", "Brook", "Brunner", "Dorn",
        "Eichen", "Elster", "Falk", "Farn", "Feldmann", "Fink", "Forster", "Garten", "Ginster", "Hagen",
        "Hasel", "Heide", "Holm", "Kiesel", "Kirsch", "Klee", "Lerche", "Linden", "Marsch", "Moor",
        "Mohn", "Nebel", "Otter", "Pappel", "Quell", "Rain", "Rebe", "Reiher", "Sandmann", "Schilf",
        "Sommer", "Specht", "Steiner", "Tanner", "Teich", "Ulmer", "Wald", "Weiden", "Winter", "Ziegler",
    ];

    /// <summary>
    /// With 50 entries in each list there are 2,500 combinations. Nothing here remembers earlier
    /// results, so two guests can get the same name.
    /// </summary>
    public static string GetRandomName()
    {
        // Drawn before the surname; swapping the two draws would change the name that a given seed
        // produces.
        var name = Pick(NameList);
        return $"{name} {Pick(SurnameList)}";
    }

    /// <summary>
    /// The upper bound is exclusive, so Count reaches the last entry without running past it.
    /// </summary>
    private static string Pick(IReadOnlyList<string> names) => names[GlobalRandom.Range(0, names.Count)];
}
