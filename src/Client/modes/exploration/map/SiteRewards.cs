using static Shared.ExploreDefine;

namespace Client;

static class SiteRewards
{
    /// <summary>
    /// The number of rewards that the player gets at the end of a level. These rewards come first in the level's list of rewards. The rest of the
    /// list is for chests.
    /// </summary>
    const int FinalRewardCount = 2;
    const string Find = "thing_sack_leaf", RemedyIcon = "thing_potion_leaf", RandomIcon = "icon_suiji";

    /// <param name="kind">One of EXPLORE_SITE_*.</param>
    public static IEnumerable<string> Of(int level, int kind) => kind switch
    {
        EXPLORE_SITE_COLLECT => (explore_section_proto.Instance.FindById(level)?.rewards ?? []).Skip(FinalRewardCount).Select(static reward => ItemUtil.getIconPath(reward.list[0])).Distinct(),
        EXPLORE_SITE_MONSTER => [EssenceIcon],
        EXPLORE_SITE_ELITE => [EssenceIcon, Find],
        EXPLORE_SITE_CAMP => [ExploreManager.Instance.IsTeamRested ? EssenceIcon : RemedyIcon, Find],
        EXPLORE_SITE_RAND => [RandomIcon],
        _ => [],
    };

    static string EssenceIcon => ItemUtil.getIconPath(ResourceTypeDefine.ESSENCE);
}
