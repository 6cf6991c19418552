namespace Client;

/// <summary>Selects the sounds of figures: attacks sound like the weapon, hits like the material, and steps like the ground.</summary>
[NotForScripts]
static class FigureSounds
{
    /// <summary>Names in animation files that stand for a sound of the figure itself, such as the swing of its weapon.</summary>
    public const string Swing = "swing", GreatSwing = "swing_great", Shot = "shot", Hit = "hit", Step = "step";

    public const string Cannon = "shot_cannon";

    const string Silent = "0";

    /// <summary>The sounds of attacks by the weapon's stance. Ranged weapons are silent in this table, because the shot has its own sound.</summary>
    static readonly Dictionary<string, string> strokes = new()
    {
        ["spear"] = "stroke_spear", ["scythe"] = "stroke_scythe", ["fists"] = "stroke_fist", ["bow"] = Silent, ["cannon"] = Silent,
        ["shield"] = "stroke_heavy", ["wrench"] = "stroke_heavy", ["golem"] = "stroke_heavy", ["lord"] = "stroke_heavy",
    };

    /// <summary>The type of ground for the sound of steps, by the path of the map.</summary>
    static readonly Dictionary<string, string> grounds = new()
    {
        ["battle"] = "grass", ["fence"] = "grass", ["firstTower"] = "grass", ["forest"] = "grass", ["snow"] = "snow", ["desert"] = "sand", ["rampart"] = "wood", ["vigil"] = "wood",
    };

    public static string Of(string sound, FigureRecipe? figure) => sound switch
    {
        Swing => figure?.Stance is { } weapon ? strokes.GetValueOrDefault(weapon, sound) : sound,
        GreatSwing when figure?.Stance is "bow" or "cannon" => Silent,
        Shot => figure?.Stance switch { "bow" => "shot_bow", "cannon" => "shot_gun", _ => "throw" },
        Hit when figure is { Made.Length: > 0 } => $"{sound}_{figure.Made}",
        Step when figure is { Made: "metal" } => "step_metal",
        Step => map_proto.Instance.FindById(SceneManager.Instance.SceneId) is { } map && grounds.TryGetValue(map.path, out var ground) ? $"{sound}_{ground}" : sound,
        _ => sound,
    };
}
