using static Shared.ExploreDefine;

namespace Shared;

/// <summary>Finds the enemies at a site. The server uses this class to start fights. The map uses it to show the leader of the enemies.</summary>
public static class SiteEnemies
{
    const int StageIdsPerLevel = 100, EliteStage = 3, BossStage = 99;

    /// <summary>Returns the ID of the site's fight in battle_outpost_proto. 0 if the site has no fight.</summary>
    /// <param name="kind">One of EXPLORE_SITE_*.</param>
    public static int StageOf(int level, int site, int kind) => kind switch
    {
        EXPLORE_SITE_MONSTER => level * StageIdsPerLevel + site % 2 + 1,
        EXPLORE_SITE_ELITE => level * StageIdsPerLevel + EliteStage,
        EXPLORE_SITE_BOSS => level * StageIdsPerLevel + BossStage,
        _ => 0,
    };

    /// <summary>
    /// The strength of the enemies in the ordinary fights of an exploration level, measured by the level of the enemies' leader. 0 if there are no
    /// fights.
    /// </summary>
    public static int StrengthOf(int level) => StageLeader.Of(StageOf(level, 0, EXPLORE_SITE_MONSTER))?.level ?? 0;

    /// <summary>The name of the sprite of the enemies' leader. Null if the site has no fight.</summary>
    public static string? Picture(int level, ExploreSiteVo site)
    {
        var modelName = model_config.Instance.FindById(StageLeader.Of(StageOf(level, site.p_site, site.p_type))?.modelid ?? 0)?.role_path;
        return modelName is null ? null : (site.p_type == EXPLORE_SITE_BOSS ? "giant_" : "whole_") + modelName;
    }
}
