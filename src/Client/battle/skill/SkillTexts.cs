using System.Text.RegularExpressions;

namespace Client;

/// <summary>Replaces the tags in descriptions, as in "Deals &lt;shxs&gt; damage". A tag can contain numbers: "&lt;xgcs1_2&gt;".</summary>
static partial class SkillTexts
{
    public static string Expand(string text, Func<string, string> replace) => TagForm().Replace(text, match => replace(match.Value));

    /// <summary>Returns the name of a tag and its numbers. Missing numbers are 0.</summary>
    public static (string Name, int First, int Second) Read(string tag)
    {
        var parts = tag.Trim('<', '>').Split('_');
        return (parts[0], Number(1), Number(2));

        int Number(int place) => place < parts.Length ? int.Parse(parts[place], CultureInfo.InvariantCulture) : 0;
    }

    /// <summary>
    /// Returns the text for a tag that stands for values of an effect, such as "xgcs2". An effect has up to four pairs of a type and its values, and
    /// the digit is the number of the pair. <c>value</c> is the position of the value in the pair, counted from 1, or 0 for all values. Returns an
    /// empty text for other tags.
    /// </summary>
    public static string OfEffect(string name, SkillEffectData effect, int value) =>
        name is ['x', 'g', 'c', 's', >= '1' and <= '4' and var digit] && digit - '0' is var pair
            ? BattleEffectManager.getEffectArgDesc(effect.type(pair), effect.args(pair)!, value - 1) + (value == 0 ? Worth(effect.type(pair), effect.args(pair)!) : "")
            : "";

    /// <summary>
    /// Returns an attribute's increase as a percentage, which is added after the amount. An amount alone, as in "Critical +15", would mean little to
    /// players who do not know the hero's current value.
    /// </summary>
    static string Worth(int effectType, List<int> args) =>
        effectType == SpellEffectDefine.SPELL_EFFECT_DEACTIVE_ATTR && args is [var key, var rate] && AttrEffectDefine.ATTRS_PERCENT_KEYS.Contains(key) ? $" ({GameUtils.Percent(Math.Abs(rate))})" : "";

    [GeneratedRegex("<.*?>")]
    private static partial Regex TagForm();
}
