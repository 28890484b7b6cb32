namespace Korvex.ModelMaker.Workshop;

/// <summary>How one file comes about: where it goes, what it is called, and the steps that make it.</summary>
public sealed record Recipe(string Folder, string Name, Action<Workbench> Steps, Season Season = Season.Summer, HousePaint Paint = default)
{
    /// <summary>The same model in other seasons, as files of their own.</summary>
    public Recipe In(Season season) => this with { Season = season };

    public Alignment Alignment { get; init; }

    public string FileName => Season == Season.Summer ? $"{Name}.glb" : $"{Name}_{Season}.glb";

    public Workbench Make()
    {
        // The dice know the name only: a tree keeps its shape when its leaves turn.
        var bench = new Workbench(Name, Season, Paint);
        Steps(bench);
        bench.DropHiddenTriangles(onLevelGround: Alignment == Alignment.Plot);
        foreach (var part in bench.MovingParts)
            part.Bench.DropHiddenTriangles();
        if (Alignment == Alignment.Building) bench.Centre();
        if (Alignment != Alignment.AsModelled) bench.TurnToStreet();
        return bench;
    }
}

/// <summary>How a finished model is moved before it is written.</summary>
public enum Alignment
{
    AsModelled,

    /// <summary>Centred on its bounds, with its front towards +z.</summary>
    Building,

    /// <summary>Keeps its origin, with its front towards +z.</summary>
    Plot,
}
