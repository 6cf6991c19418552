using System.Text.Json;

namespace Client;

/// <summary>
/// The rows of all effects, from effect_looks.json. Each kind of effect has one for every element, with an id that follows
/// from both places in content/art/effects.json; those that code asks for by number take a kind and an element too.
/// </summary>
[NotForScripts]
public sealed class EffectRows : IRowGenerator
{
    const string Table = "effect_display_proto";
    const int FirstId = 2000;
    const int WithBone = 1, InWorld = 2, Ray = 2, WithModel = 2;
    const string Model = "0", Body = "Bip001", Silent = "0";
    /// <summary>Stands for the effect's element in the name of its sound.</summary>
    const string OfElement = "element";

    static readonly float[] smallBlast = [0.85f, 0.85f];
    static readonly string[] kinds = [.. EffectRecipes.Kinds.Keys];
    static readonly string[] elements = [.. EffectRecipes.Elements.Keys];

    public string File => "effect_looks.json";

    /// <summary>The row of a kind of effect in an element.</summary>
    public static int IdOf(string kind, string element) => FirstId + (IndexOf(kinds, kind) + 1) * 10 + IndexOf(elements, element) + 1;

    /// <summary>A blast on a figure, which stays in sight.</summary>
    public static int SmallBlastOf(string element) => FirstId + IndexOf(elements, element) + 1;

    /// <summary>The burst with which a state arrives, in the colour of the sign that it then wears.</summary>
    public static int ArrivalOf(int sign, bool isGood)
    {
        var place = (sign - FirstId - 1) % 10;
        var element = sign > FirstId && place < elements.Length ? elements[place] : isGood ? "light" : "gloom";
        return IdOf(isGood ? "boon" : "bane", element);
    }

    /// <summary>The row of a blow with something of its own, which stands on the ground.</summary>
    public static object Joined(string kind, string own, string element)
    {
        var recipes = new[] { EffectRecipes.Kind(kind), EffectRecipes.Kind(own) };
        return new
        {
            model_res = $"{kind}_{own}_{element}", pos_type = InWorld, bone_name = Model, duration = (int)MathF.Round(recipes.Max(static recipe => recipe.Length) * 1000),
            displaytype = recipes.Any(static recipe => recipe.Layers.Any(static layer => layer.Homing)) ? Ray : 0, consider_modelsize = WithModel,
            music = kind == "heal" ? kind : element, randomscale = kind == "blast" ? smallBlast : [],
        };
    }

    public void Make(JsonElement file, GeneratedRows rows)
    {
        var usual = file.GetProperty("kinds");
        foreach (var element in elements) rows.Add(Table, SmallBlastOf(element), new Dictionary<string, object>(Row("blast", element, usual)) { ["randomscale"] = smallBlast });
        foreach (var kind in kinds)
        {
            foreach (var element in elements) rows.Add(Table, IdOf(kind, element), Row(kind, element, usual));
        }
        foreach (var named in file.GetProperty("named").EnumerateObject())
        {
            var look = (named.Value.ValueKind == JsonValueKind.String ? named.Value : named.Value.GetProperty("look")).GetString()!.Split('_');
            var row = Row(look[0], look[1], usual);
            if (named.Value.ValueKind == JsonValueKind.Object) Change(row, named.Value);
            rows.Add(Table, named.Name, row);
        }
    }

    static Dictionary<string, object> Row(string kind, string element, JsonElement usual)
    {
        var recipe = EffectRecipes.Kind(kind);
        var row = new Dictionary<string, object>
        {
            ["model_res"] = $"{kind}_{element}",
            // What goes on rides along; what happens at once stays where it happened.
            ["pos_type"] = recipe.Loop ? WithBone : InWorld,
            ["bone_name"] = Model,
            ["duration"] = recipe.Loop ? 0 : (int)MathF.Round(recipe.Length * 1000),
            ["displaytype"] = recipe.Layers.Any(static layer => layer.Lie || layer.Homing) ? Ray : 0,
            ["consider_modelsize"] = WithModel,
            ["music"] = Silent,
        };
        if (usual.TryGetProperty(kind, out var own)) Change(row, own);
        if (row["music"] is JsonElement music) row["music"] = music.GetString()!.Replace(OfElement, element, StringComparison.Ordinal);
        return row;
    }

    static void Change(Dictionary<string, object> row, JsonElement changes)
    {
        foreach (var field in changes.EnumerateObject())
        {
            if (field.Name == "body") row["bone_name"] = Body;
            else if (field.Name != "look") row[field.Name] = field.Value;
        }
    }

    static int IndexOf(string[] names, string name) =>
        Array.IndexOf(names, name) is >= 0 and var place ? place : throw new InvalidDataException($"there is no effect or element \"{name}\"");
}
