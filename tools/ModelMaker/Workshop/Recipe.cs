namespace Korvex.ModelMaker.Workshop;

/// <summary>Describes one model file: its folder, its name and the steps that build it.</summary>
public sealed record Recipe(string Folder, string Name, Action<Workbench> Steps, Season Season = Season.Summer, HousePaint Paint = default)
{
    /// <summary>The same model for another season, as a separate file.</summary>
    public Recipe In(Season season) => this with { Season = season };

    public Alignment Alignment { get; init; }

    public string FileName => Season == Season.Summer ? $"{Name}.glb" : $"{Name}_{Season}.glb";

    public Workbench Make()
    {
        // The seed is the name without the season, so a tree has the same shape in all seasons.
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
