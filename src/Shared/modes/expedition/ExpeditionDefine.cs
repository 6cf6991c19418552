namespace Shared;

public static class ExpeditionDefine
{
    public enum SITE_TYPE { NORMAL_BATTLE = 1, BOSS_BATTLE = 2, REWARD = 3, FIANLE_SITE = 4 }
}
