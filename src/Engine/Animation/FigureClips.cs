using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// The animation clips of a figure. They come from the figure's rig, and are adapted to the figure's proportions and to the way in which the figure
/// holds its weapon.
/// </summary>
public sealed class FigureClips : ClipBook
{
    const string File = "content/art/clips.json";

    static readonly Lazy<ClipRecipes> recipes = new(() => ArtRecipes.Deserialize(ArtRecipes.Read("clips.json"), File, ClipJson.Default.ClipRecipes));

    /// <summary>The clips that are shared by all figures with the same rig, stance and height above the ground.</summary>
    static readonly ConcurrentDictionary<(string Rig, string? Stance, float Air, string Motion), Clip?> shared = new();

    /// <summary>Replacements for motions that a rig does not have.</summary>
    static readonly Dictionary<string, string> substitutes = new()
    {
        ["cast"] = "attack", ["attack2"] = "attack", ["attack3"] = "attack", ["slash"] = "attack", ["ready"] = "attack", ["walk"] = "run", ["run"] = "idle", ["win"] = "idle",
        ["hurt"] = "flinch", ["guard"] = "idle",
    };

    readonly FigureModel model;

    public FigureClips(FigureModel model)
    {
        this.model = model;
        var rig = model.Rig;
        GroundContacts = new GroundContact(rig.Recipe.Root, Array.ConvertAll(rig.Recipe.Contacts, c =>
        {
            var scale = model.Rest.Scales[rig.IndexOf(c.Bone)];
            return new Contact(c.Bone, c.At * scale, c.Radius * scale.Y * model.Recipe.Size);
        }));
    }

    public override GroundContact GroundContacts { get; }

    public override void Rest(string target, ref Vector3 position, ref Quaternion rotation)
    {
        var bone = model.Rig.IndexOf(target);
        if (bone < 0) return;
        position = model.Rest.Offsets[bone];
        rotation = Angles.ToRotation(model.Rig[bone].Rot);
    }

    public override Clip? Find(string motion) =>
        shared.GetOrAdd((model.Rig.Name, model.Recipe.Stance, model.Recipe.Air, motion), static (key, book) => book.Make(key.Motion), this);

    /// <summary>
    /// Returns the name of the clip for a stronger attack, such as an upward cut or a leap. If the weapon has none, returns its normal attack.
    /// </summary>
    static string StrongerAttack(string attack, string motion, Dictionary<string, ClipRecipe> clips) => motion switch
    {
        "attack2" when attack == "slash" => "rise",
        "attack3" when clips.ContainsKey($"{attack}.leap") => $"{attack}.leap",
        _ => attack,
    };

    Clip? Make(string motion)
    {
        if (motion == "-") return null;
        var (clips, attacks) = (recipes.Value.Clips, recipes.Value.Attacks);
        var root = model.Rig.Recipe.Root;
        if (motion.StartsWith("attack", StringComparison.Ordinal) && model.Recipe.Stance is { } stance && attacks.TryGetValue(stance, out var attack))
            motion = StrongerAttack(attack, motion, clips);
        if (clips.TryGetValue($"{model.Rig.Name}.{motion}", out var recipe)) return recipe.Make($"{model.Rig.Name}.{motion}", model.StancePose, root, 0);
        if (model.Rig.Name != "human" && substitutes.TryGetValue(motion, out var other)) return Find(other);
        if (clips.TryGetValue(motion, out var common)) return common.Make(motion, model.StancePose, root, model.Recipe.Air);
        Log.ErrorOnce($"{File} has no clip \"{motion}\" for the rig {model.Rig.Name}");
        return null;
    }
}
