namespace Client;

public static class BroadCastDefine
{
    /// <summary>The ID of broadcasts by game masters, which are not shown.</summary>
    public const int BROADCASTGMTAG = -1;
    /// <summary>Kinds of placeholders in a template: a coloured value and a link.</summary>
    public const string BROADCASTMESSAGETYPE_NORMAL = "N", BROADCASTMESSAGETYPE_LINK = "L";
    /// <summary>The keys of a parameter's values, by data type.</summary>
    public const int SYSTEM_BROAD_TYPE_KEY_DEFAULT_INT = 3101, SYSTEM_BROAD_TYPE_KEY_DEFAULT_INT64 = 4101, SYSTEM_BROAD_TYPE_KEY_DEFAULT_STRING = 5101;

    /// <summary>The type of a broadcast's parameter.</summary>
    public enum BroadCastType
    {
        ROLE = 1, STRING = 2, NUM = 3, HERO = 4, ITEM_PROTOID = 5, ADVENTURE = 6, ZOMBIEBOSS = 7,
        /// <summary>The type of a link that has no parameter.</summary>
        HELP = 99,
    }
}

/// <summary>A player who is mentioned in a broadcast.</summary>
public sealed class BroadCastData
{
    public int p_type;
    public string p_name = "";
    public long p_roleId;
}

public static class BroadCastUtil
{
    public static BroadCastData getData(rkv paramdata) => paramdata is { type: (int)BroadCastDefine.BroadCastType.ROLE, detail: [var id, var name, ..] }
        ? new() { p_type = paramdata.type, p_roleId = Convert.ToInt64(id.value, null), p_name = $"{name.value}" }
        : new();
}
