namespace Client;

/// <summary>Numbers and kinds of the farm.</summary>
public static class FarmLandDefine
{
    /// <summary>How many players may take something from a field: a row of farmland_common_proto.</summary>
    public const string COMMOM_VALUE_CANBE_STEAL_TIMES = "2";
    /// <summary>The same for a tree: a row of fruit_tree_common_proto.</summary>
    public const string COMMOM_VALUE_FRUIT_CANBE_STEAL_TIMES = "1";

    /// <summary>What a field calls for.</summary>
    public enum FarmFuncShow { NULL = 0, GAIN = 1, PEST = 2, STEAL = 3 }

    public enum NEGA_STATE { NULL = 0, PEST = 1 }

    /// <summary>What a tree calls for.</summary>
    public enum FruitFuncShow { NULL = 0, GAIN = 1, STEAL = 2 }
}
