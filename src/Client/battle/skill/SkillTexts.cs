using System.Text.RegularExpressions;

namespace Client;

/// <summary>Replaces the tags in descriptions, as in "Deals &lt;shxs&gt; damage". A tag can contain numbers: "&lt;xgcs1_2&gt;".</summary>
static partial class SkillTexts
{
    public static string Expand(string text, Func<string, string> replace) => TagPattern().Replace(text, match => replace(match.Value));

    /// <summary>Returns the name of a tag and its numbers. Missing numbers are 0.</summary>
    public static (string Name, int First, int Second) Read(string tag)
    {
        var parts = tag.Trim('<', '>').Split('_');
        return (parts[0], Number(1), Number(2));

        int Number(int index) => index < parts.Length ? int.Parse(parts[index], CultureInfo.InvariantCulture) : 0;
    }

    /// <summary>
    /// Returns the text for a tag such as "xgcs2", which refers to values of an effect. An effect has up to four parts, each with a type and a list
    /// of values. The digit in the tag is the number of the part. Returns an empty text for other tags.
    /// </summary>
    /// <param name="value">The position of the value in the part's list, counted from 1. 0 means all values.</param>
    public static string EffectValueText(string name, SkillEffectData effect, int value) =>
        name is ['x', 'g', 'c', 's', >= '1' and <= '4' and var digit] && digit - '0' is var pair
            ? BattleEffectManager.getEffectArgDesc(effect.type(pair), effect.args(pair)!, value - 1) + (value == 0 ? PercentText(effect.type(pair), effect.args(pair)!) : "")
            : "";

    /// <summary>
    /// Returns an attribute's increase as a percentage in parentheses. It is added after the amount, since "Critical +15" alone would mean little to
    /// players who do not know the hero's current value.
    /// </summary>
    static string PercentText(int effectType, List<int> args) =>
        effectType == SpellEffectDefine.SPELL_EFFECT_DEACTIVE_ATTR && args is [var key, var rate] && AttrEffectDefine.ATTRS_PERCENT_KEYS.Contains(key) ? $" ({GameUtils.Percent(Math.Abs(rate))})" : "";

    [GeneratedRegex("<.*?>")]
    private static partial Regex TagPattern();
}
