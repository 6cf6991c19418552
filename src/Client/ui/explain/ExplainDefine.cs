namespace Client;

public static class ExplainDefine
{
    /// <summary>The help topics. Each value is the ID of a row in explain_proto.</summary>
    public enum ExplainType
    {
        NoNe = 0,
        ExploreEnter = 1,
        ROBOT = 2,
        CIRCUIT = 3,
        ExplorePrepare = 4,
        Bar = 5,
        BUILIDLIST = 6,
        COLLECT = 7,
        TREAT = 8,
        TRAIN = 9,
        MIRROR = 10,
        GUILD = 11,
        SALLY = 12,
        GROUP_LOG = 13,
        BUILDING_EDITOR = 14,
        EXPENDITION = 15,
        BATTLE_PREPARE = 16,
    }
}
