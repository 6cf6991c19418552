using System.Text.Json;

namespace Shared;

/// <summary>
/// Generates the effect table from effect_looks.json. There is a row for every combination of a kind of effect and an element. The row's ID is
/// calculated from the positions of the kind and the element in content/art/effects.json. Effects that code uses by a fixed ID are listed under
/// "named", with a kind and an element.
/// </summary>
[NotForScripts]
public sealed class EffectRows : IRowGenerator
{
    const string Table = "effect_display_proto";
    const int FirstId = 2000;
    // Values of the columns pos_type, displaytype and consider_modelsize
    const int PlacedOnBone = 1, PlacedInWorld = 2;
    const int RayDisplayType = 2;
    const int ScaleWithModelMode = 2;
    const string WholeModel = "0", BodyBone = "Bip001", NoSound = "0";
    /// <summary>In the name of a sound, this word is replaced with the name of the element.</summary>
    const string ElementPlaceholder = "element";

    static readonly float[] smallBlastScale = [0.85f, 0.85f];
    static readonly string[] kinds = [.. EffectRecipes.Kinds.Keys];
    static readonly string[] elements = [.. EffectRecipes.Elements.Keys];

    public string File => "effect_looks.json";

    public static int IdOf(string kind, string element) => FirstId + (IndexOf(kinds, kind) + 1) * 10 + IndexOf(elements, element) + 1;

    /// <summary>Returns the row ID of an element's small blast. Unlike the normal blast, it does not hide the figure.</summary>
    public static int SmallBlastOf(string element) => FirstId + IndexOf(elements, element) + 1;

    /// <summary>
    /// Returns the row ID of the short effect that is played when a fighter gets a buff. The short effect has the same colour as the buff's permanent
    /// effect.
    /// </summary>
    public static int BuffStartOf(int sign, bool isGood)
    {
        var index = (sign - FirstId - 1) % 10;
        var element = sign > FirstId && index < elements.Length ? elements[index] : isGood ? "light" : "gloom";
        return IdOf(isGood ? "boon" : "bane", element);
    }

    /// <summary>
    /// Returns a row for an effect that combines two others: the effect for the kind of skill, and the skill's own effect. The combined effect does
    /// not move with the model.
    /// </summary>
    public static object CombinedRow(string kind, string own, string element)
    {
        var recipes = new[] { EffectRecipes.Kind(kind), EffectRecipes.Kind(own) };
        return new
        {
            model_res = $"{kind}_{own}_{element}", pos_type = PlacedInWorld, bone_name = WholeModel, duration = (int)MathF.Round(recipes.Max(static recipe => recipe.Length) * 1000),
            displaytype = recipes.Any(static recipe => recipe.Layers.Any(static layer => layer.Homing)) ? RayDisplayType : 0, consider_modelsize = ScaleWithModelMode,
            music = kind == "heal" ? kind : element, randomscale = kind == "blast" ? smallBlastScale : [],
        };
    }

    public void Make(JsonElement file, GeneratedRows rows)
    {
        var usual = file.GetProperty("kinds");
        foreach (var element in elements)
            rows.Add(Table, SmallBlastOf(element), new Dictionary<string, object>(Row("blast", element, usual)) { ["randomscale"] = smallBlastScale });
        foreach (var kind in kinds)
        {
            foreach (var element in elements) rows.Add(Table, IdOf(kind, element), Row(kind, element, usual));
        }
        foreach (var named in file.GetProperty("named").EnumerateObject())
        {
            var look = (named.Value.ValueKind == JsonValueKind.String ? named.Value : named.Value.GetProperty("look")).GetString()!.Split('_');
            var row = Row(look[0], look[1], usual);
            if (named.Value.ValueKind == JsonValueKind.Object) ApplyChanges(row, named.Value);
            rows.Add(Table, named.Name, row);
        }
    }

    static Dictionary<string, object> Row(string kind, string element, JsonElement usual)
    {
        var recipe = EffectRecipes.Kind(kind);
        var row = new Dictionary<string, object>
        {
            ["model_res"] = $"{kind}_{element}",
            // Makes looping effects move with the model. All other effects stay where they started.
            ["pos_type"] = recipe.Loop ? PlacedOnBone : PlacedInWorld,
            ["bone_name"] = WholeModel,
            ["duration"] = recipe.Loop ? 0 : (int)MathF.Round(recipe.Length * 1000),
            ["displaytype"] = recipe.Layers.Any(static layer => layer.Lie || layer.Homing) ? RayDisplayType : 0,
            ["consider_modelsize"] = ScaleWithModelMode,
            ["music"] = NoSound,
        };
        if (usual.TryGetProperty(kind, out var changes)) ApplyChanges(row, changes);
        if (row["music"] is JsonElement music) row["music"] = music.GetString()!.Replace(ElementPlaceholder, element, StringComparison.Ordinal);
        return row;
    }

    static void ApplyChanges(Dictionary<string, object> row, JsonElement changes)
    {
        foreach (var field in changes.EnumerateObject())
        {
            if (field.Name == "body") row["bone_name"] = BodyBone;
            else if (field.Name != "look") row[field.Name] = field.Value;
        }
    }

    static int IndexOf(string[] names, string name) =>
        Array.IndexOf(names, name) is >= 0 and var index ? index : throw new InvalidDataException($"there is no effect or element \"{name}\"");
}
