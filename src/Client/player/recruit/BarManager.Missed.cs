using System.Globalization;

namespace Client;

// Guests whom nobody has seen come in, since the player had left meanwhile. They do so at his next visit.
public sealed partial class BarManager
{
    static string MissedKey => $"guests_{LoginData.Instance.serverID}_{MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID)}";

    internal static BarDrawSuccessData? Missed =>
        Preferences.GetString(MissedKey).Split('|').Select(Numbers).ToArray() is [[var times], [_, ..] heroes, var newcomers, [var tokens]]
            ? new(new bar_draw_success_s2c { times_type = (byte)times, hero_protoids = heroes, new_hero_protoids = newcomers, add_bar_score = tokens }) : null;

    static void Expect(bar_draw_success_s2c msg) =>
        Preferences.Store(MissedKey, string.Join('|', ((int[][])[[msg.times_type], msg.hero_protoids, msg.new_hero_protoids, [msg.add_bar_score]]).Select(static numbers => string.Join(',', numbers))));

    static void OnWelcomed() => Preferences.Store(MissedKey, null);

    static int[] Numbers(string list) => [.. list.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(static number => int.Parse(number, CultureInfo.InvariantCulture))];
}
