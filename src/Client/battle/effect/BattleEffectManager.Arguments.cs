namespace Client;

public sealed partial class BattleEffectManager
{
    const int Attributes = 1;

    /// <summary>
    /// For each effect type, how a row of skilladd_proto changes the effect's values. There is one character per value: "+" adds to the value, "="
    /// replaces the value, and "." keeps the value. The characters after "|" are repeated for all further values.
    /// </summary>
    static readonly Dictionary<int, string> mergeRules = new()
    {
        [3] = "=.|.+", [4] = "=|.+", [6] = "+=", [7] = "+", [8] = ".|.+", [9] = "", [12] = "+", [15] = "+", [16] = "+", [17] = "+", [43] = "+",
        [87] = "..+", [101] = "=+", [102] = "+", [117] = "=+=", [187] = "+==+=+++", [188] = "+", [263] = "+", [278] = ".+", [281] = "+",
    };

    /// <summary>Applies the values of a row of skilladd_proto to an effect's own values.</summary>
    public static void effect_values_add(int effecttype, List<int> values, List<int> addValues)
    {
        if (effecttype == Attributes) BattleBaseEffect.kv_values_add(values, addValues);
        else if (mergeRules.TryGetValue(effecttype, out var rule)) Merge(values, addValues, rule);
        else LoggerHelper.Error("Error values_add EffectType: " + effecttype);
    }

    public static string getEffectArgDesc(int effectType, List<int> args, int argIndex) => effectType switch
    {
        Attributes => AttributeText(args, argIndex),
        6 or 16 or 17 or 102 when args.Count > 0 => $"{args[0]}",
        7 when args.Count > 0 => GameUtils.Percent(args[0]),
        8 when argIndex >= 0 && argIndex < args.Count => GameUtils.Percent(args[argIndex]),
        101 when args.Count > 1 => GameUtils.Percent(Math.Abs(args[1])),
        _ => "",
    };

    static string AttributeText(List<int> args, int index)
    {
        if (index < 0 || index >= args.Count) return string.Join(",", args.Chunk(2).Select(pair => ItemUtil.getAttrEffectStr(pair[0], pair[1])));
        if (index % 2 == 0) return ItemUtil.getAttrOnlyStr(args[index]);
        var (key, value) = (args[index - 1], args[index]);
        return (value >= 0 ? "+" : "") + (key > AttrEffectDefine.ATTR_EFFECT_PERSENT_INDEX ? GameUtils.Percent(value) : $"{value}");
    }

    static void Merge(List<int> values, List<int> added, string rule)
    {
        var repeated = rule.IndexOf('|');
        var steps = rule.Replace("|", "");
        for (var i = 0; i < Math.Min(values.Count, added.Count); i++)
        {
            var step = i < steps.Length ? steps[i] : repeated < 0 ? '.' : steps[repeated + (i - repeated) % (steps.Length - repeated)];
            if (step == '+') values[i] += added[i];
            else if (step == '=') values[i] = added[i];
        }
    }
}
