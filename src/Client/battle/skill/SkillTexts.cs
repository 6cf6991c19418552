using System.Globalization;
using System.Text.RegularExpressions;

namespace Client;

/// <summary>Descriptions with places for numbers: "Deals &lt;shxs&gt; damage". A tag may bear numbers of its own: "&lt;xgcs1_2&gt;".</summary>
static partial class SkillTexts
{
    public static string Expand(string text, Func<string, string> replace) => TagForm().Replace(text, match => replace(match.Value));

    /// <summary>The name of a tag and its numbers, 0 where it has none.</summary>
    public static (string Name, int First, int Second) Read(string tag)
    {
        var parts = tag.Trim('<', '>').Split('_');
        return (parts[0], Number(1), Number(2));

        int Number(int place) => place < parts.Length ? int.Parse(parts[place], CultureInfo.InvariantCulture) : 0;
    }

    /// <summary>What "xgcs2" stands for: a value of the second pair of an effect, counted from 1. Other names stand for nothing.</summary>
    public static string OfEffect(string name, SkillEffectData effect, int value) =>
        name is ['x', 'g', 'c', 's', >= '1' and <= '4' and var digit] && digit - '0' is var pair
            ? BattleEffectManager.getEffectArgDesc(effect.type(pair), effect.args(pair)!, value - 1) + (value == 0 ? Worth(effect.type(pair), effect.args(pair)!) : "")
            : "";

    /// <summary>What a single rate comes to: "Critical +15" says little to whoever has not seen the hero's own.</summary>
    static string Worth(int effectType, List<int> args) =>
        effectType == SpellEffectDefine.SPELL_EFFECT_DEACTIVE_ATTR && args is [var key, var rate] && AttrEffectDefine.ATTRS_PERCENT_KEYS.Contains(key) ? $" ({GameUtils.Percent(Math.Abs(rate))})" : "";

    [GeneratedRegex("<.*?>")]
    private static partial Regex TagForm();
}
