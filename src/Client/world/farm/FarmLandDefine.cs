namespace Client;

public static class FarmLandDefine
{
    /// <summary>The key in farmland_common_proto for the number of players who may take some of a crop.</summary>
    public const string COMMOM_VALUE_CANBE_STEAL_TIMES = "2";
    /// <summary>The key in fruit_tree_common_proto for the number of players who may take some of a tree's fruit.</summary>
    public const string COMMOM_VALUE_FRUIT_CANBE_STEAL_TIMES = "1";

    /// <summary>What the player can do in a field.</summary>
    public enum FarmFuncShow { NULL = 0, GAIN = 1, PEST = 2, STEAL = 3 }

    public enum NEGA_STATE { NULL = 0, PEST = 1 }

    /// <summary>What the player can do at a tree.</summary>
    public enum FruitFuncShow { NULL = 0, GAIN = 1, STEAL = 2 }
}
