using static Client.ExploreDefine;

namespace Client;

/// <summary>Who waits at a site to fight: the servers send them, and the map shows who leads them.</summary>
public static class SiteGuards
{
    const int Stages = 100, Elite = 3, Boss = 99;

    /// <summary>A row of battle_outpost_proto; 0 where nobody fights.</summary>
    /// <param name="kind">One of EXPLORE_SITE_*.</param>
    public static int StageOf(int level, int site, int kind) => kind switch
    {
        EXPLORE_SITE_MONSTER => level * Stages + site % 2 + 1,
        EXPLORE_SITE_ELITE => level * Stages + Elite,
        EXPLORE_SITE_BOSS => level * Stages + Boss,
        _ => 0,
    };

    /// <summary>How strong those are who wait on the way, by whoever leads the first of them; 0 where nobody fights.</summary>
    public static int StrengthOf(int level) => StageLeader.Of(StageOf(level, 0, EXPLORE_SITE_MONSTER))?.level ?? 0;

    /// <summary>What the first of them looks like, by the name of the picture; none where nobody fights.</summary>
    public static string? Picture(int level, ExploreSiteVo site)
    {
        var look = model_config.Instance.FindById(StageLeader.Of(StageOf(level, site.p_site, site.p_type))?.modelid ?? 0)?.role_path;
        return look is null ? null : (site.p_type == EXPLORE_SITE_BOSS ? "giant_" : "whole_") + look;
    }
}
