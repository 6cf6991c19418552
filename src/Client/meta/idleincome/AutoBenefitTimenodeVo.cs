namespace Client;

/// <summary>A crew member's return with goods, or first departure.</summary>
public sealed class AutoBenefitTimenodeVo : Arrival
{
    /// <summary>The ID of the hero's row. 0 if the hero is unknown.</summary>
    public int p_hero_protoid;
    public string p_showname;

    public AutoBenefitTimenodeVo(auto_benefit_time_node node)
    {
        (p_second, p_hero_protoid, p_rewards) = (node.second, node.hero_protoid, [.. node.rewards]);
        p_showname = NameOf(p_hero_protoid);
    }

    public AutoBenefitTimenodeVo(int heroProto, int time)
    {
        (p_isfirstgoout, p_hero_protoid, p_second) = (true, heroProto, time);
        p_showname = NameOf(heroProto);
    }

    [ForScripts] public int GetLeftFlyTime() => Math.Max(0, SecondsLeft);

    static string NameOf(int hero) => LanguageManager.Instance.getLanStr(HeroUtil.Row(hero)?.namekey ?? "AUTO_BENEFIT_MYSTIC_STR");
}
