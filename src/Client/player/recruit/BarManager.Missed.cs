using System.Globalization;

namespace Client;

// Guests whom nobody has seen come in, since the player had left meanwhile. They do so at his next visit.
public sealed partial class BarManager
{
    static PerPlayerPreference missed = new("guests");

    internal static BarDrawSuccessData? Missed =>
        missed.Words.Split('|').Select(Numbers).ToArray() is [[var times], [_, ..] heroes, var newcomers, [var tokens]]
            ? new(new bar_draw_success_s2c { times_type = (byte)times, hero_protoids = heroes, new_hero_protoids = newcomers, add_bar_score = tokens }) : null;

    static void Expect(bar_draw_success_s2c msg) =>
        missed.Words = string.Join('|', ((int[][])[[msg.times_type], msg.hero_protoids, msg.new_hero_protoids, [msg.add_bar_score]]).Select(static numbers => string.Join(',', numbers)));

    /// <summary>The player has seen the guests of the last draw.</summary>
    internal static void ForgetMissed() => missed.Words = "";

    static int[] Numbers(string list) => [.. list.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(static number => int.Parse(number, CultureInfo.InvariantCulture))];
}
