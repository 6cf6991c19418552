namespace Shared;

public static class FarmLandDefine
{
    /// <summary>The ID of the row in farmland_common_proto that limits how many players can take some of the same crop.</summary>
    public const string COMMOM_VALUE_CANBE_STEAL_TIMES = "2";
    /// <summary>The ID of the row in fruit_tree_common_proto that limits how many players can take some of the same tree's fruit.</summary>
    public const string COMMOM_VALUE_FRUIT_CANBE_STEAL_TIMES = "1";

    /// <summary>The actions that are possible in a field: harvest, remove pests, or take some of another player's crop.</summary>
    public enum FarmFuncShow { NULL = 0, GAIN = 1, PEST = 2, STEAL = 3 }

    public enum NEGA_STATE { NULL = 0, PEST = 1 }

    /// <summary>The actions that are possible at a fruit tree: harvest, or take some of another player's fruit.</summary>
    public enum FruitFuncShow { NULL = 0, GAIN = 1, STEAL = 2 }
}
