using static Client.ExploreDefine;

namespace Client;

static class SiteRewards
{
    /// <summary>The player gets these rewards at the end of a level. They come first in the level's list. All other rewards are in chests.</summary>
    const int FinalRewardCount = 2;
    const string Find = "thing_sack_leaf", Remedy = "thing_potion_leaf", Chance = "icon_suiji";

    /// <param name="kind">One of EXPLORE_SITE_*.</param>
    public static IEnumerable<string> Of(int level, int kind) => kind switch
    {
        EXPLORE_SITE_COLLECT => (explore_section_proto.Instance.FindById(level)?.rewards ?? []).Skip(FinalRewardCount).Select(static reward => ItemUtil.getIconPath(reward.list[0])).Distinct(),
        EXPLORE_SITE_MONSTER => [Essence],
        EXPLORE_SITE_ELITE => [Essence, Find],
        EXPLORE_SITE_CAMP => [ExploreManager.Instance.IsTeamRested ? Essence : Remedy, Find],
        EXPLORE_SITE_RAND => [Chance],
        _ => [],
    };

    static string Essence => ItemUtil.getIconPath(ResourceTypeDefine.ESSENCE);
}
