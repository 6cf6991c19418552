using static Shared.FigureSoundDefine;

namespace Client;

/// <summary>
/// Selects the sounds of figures. The sound of an attack depends on the weapon. The sound of a hit depends on the material of the figure that is hit,
/// and the sound of a step depends on the ground.
/// </summary>
[NotForScripts]
static class FigureSounds
{
    const string NoSound = "0";

    /// <summary>The sound of an attack for each stance. Ranged weapons are silent here, because the shot has its own sound.</summary>
    static readonly Dictionary<string, string> attackSounds = new()
    {
        ["spear"] = "stroke_spear", ["scythe"] = "stroke_scythe", ["fists"] = "stroke_fist", ["bow"] = NoSound, ["cannon"] = NoSound,
        ["shield"] = "stroke_heavy", ["wrench"] = "stroke_heavy", ["golem"] = "stroke_heavy", ["lord"] = "stroke_heavy",
    };

    /// <summary>The type of ground for each map, by the map's path. It determines the sound of steps.</summary>
    static readonly Dictionary<string, string> groundTypes = new()
    {
        ["battle"] = "grass", ["fence"] = "grass", ["firstTower"] = "grass", ["forest"] = "grass", ["snow"] = "snow", ["desert"] = "sand", ["rampart"] = "wood", ["vigil"] = "wood",
    };

    public static string Of(string sound, FigureRecipe? figure) => sound switch
    {
        Swing => figure?.Stance is { } weapon ? attackSounds.GetValueOrDefault(weapon, sound) : sound,
        GreatSwing when figure?.Stance is "bow" or "cannon" => NoSound,
        Shot => figure?.Stance switch { "bow" => "shot_bow", "cannon" => "shot_gun", _ => "throw" },
        Hit when figure is { Made.Length: > 0 } => $"{sound}_{figure.Made}",
        Step when figure is { Made: "metal" } => "step_metal",
        Step => map_proto.Instance.FindById(SceneManager.Instance.SceneId) is { } map && groundTypes.TryGetValue(map.path, out var ground) ? $"{sound}_{ground}" : sound,
        _ => sound,
    };
}
