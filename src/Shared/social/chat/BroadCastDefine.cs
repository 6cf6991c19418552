namespace Shared;

public static class BroadCastDefine
{
    /// <summary>The ID of game masters' broadcasts. The client does not show them.</summary>
    public const int BROADCASTGMTAG = -1;
    /// <summary>The types of placeholders in a broadcast's template: N for a coloured value, and L for a link.</summary>
    public const string BROADCASTMESSAGETYPE_NORMAL = "N", BROADCASTMESSAGETYPE_LINK = "L";
    /// <summary>The attribute keys under which a broadcast's parameter can store its value. The key depends on the value's data type.</summary>
    public const int SYSTEM_BROAD_TYPE_KEY_DEFAULT_INT = 3101, SYSTEM_BROAD_TYPE_KEY_DEFAULT_INT64 = 4101, SYSTEM_BROAD_TYPE_KEY_DEFAULT_STRING = 5101;

    /// <summary>The type of a parameter in a broadcast, such as a player or an item.</summary>
    public enum BroadCastType
    {
        ROLE = 1, STRING = 2, NUM = 3, HERO = 4, ITEM_PROTOID = 5, ADVENTURE = 6, ZOMBIEBOSS = 7,
        /// <summary>A link to the guild members who need help. The server sends no parameter for this link.</summary>
        HELP = 99,
    }
}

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
