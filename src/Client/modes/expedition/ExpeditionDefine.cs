namespace Client;

public static class ExpeditionDefine
{
    /// <summary>What waits at a site.</summary>
    public enum SITE_TYPE { NORMAL_BATTLE = 1, BOSS_BATTLE = 2, REWARD = 3, FIANLE_SITE = 4 }
}
