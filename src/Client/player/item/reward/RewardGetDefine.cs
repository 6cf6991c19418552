namespace Client;

/// <summary>Where rewards come from. This determines the title of the reward popup, and what opens after it.</summary>
public static class RewardGetDefine
{
    public enum RewardGetType
    {
        FROM_COMMON = 1,
        FROM_EMAIL = 2,
        FROM_GIFT_CODE = 3,
        FROM_USE_ITEM = 4,
        FROM_EXPLORE_COLLECT = 5,
        FROM_TIDE_CLEAN_CORPSE = 6,
        FROM_INSTANCE_PASS = 7,
        FROM_USEROBOT = 8,
        FROM_BARSCORE = 9,
        FROM_EXPEDITIONFINAL = 10,
    }

    public enum PassRewardGetType
    {
        FROM_ADVENTURE = 1,
        FROM_EXPEDITION = 2,
    }

    public enum RewardWithTitleGetType
    {
        FROME_TITLE_COMMON = 101,
        FROME_TITLE_GOLDEGG = 102,
    }

    public enum BoxRewardGetType
    {
        FROM_EXPLORE_BOX = 0,
        FROM_DECOMPOSE_BOX = 1,
        FROM_WEAK_BOX = 2,
        FROM_ADVENTURE = 3,
        FROM_MIRROR_BOX = 4,
    }

    public enum BoxWithGiftRewardType
    {
        FROM_GOLD_EGG = 1,
        FORM_SCORE_TABLE = 2,
    }
}
