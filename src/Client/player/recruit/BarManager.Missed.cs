namespace Client;

// New heroes that the player has not seen yet, because the game ended before their introduction. They are introduced on the next visit to the tavern.
public sealed partial class BarManager
{
    static PerPlayerPreference savedRecruits = new("guests");

    internal static BarDrawSuccessData? UnseenRecruits =>
        savedRecruits.Text.Split('|').Select(Numbers).ToArray() is [[var times], [_, ..] heroes, var newcomers, [var tokens]]
            ? new(new bar_draw_success_s2c { times_type = (byte)times, hero_protoids = heroes, new_hero_protoids = newcomers, add_bar_score = tokens }) : null;

    static void SaveRecruits(bar_draw_success_s2c msg) =>
        savedRecruits.Text = string.Join('|', ((int[][])[[msg.times_type], msg.hero_protoids, msg.new_hero_protoids, [msg.add_bar_score]]).Select(static numbers => string.Join(',', numbers)));

    /// <summary>Clears the saved heroes, after the player has seen all of them.</summary>
    internal static void ForgetMissed() => savedRecruits.Text = "";

    static int[] Numbers(string list) => [.. list.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(static number => int.Parse(number, CultureInfo.InvariantCulture))];
}
