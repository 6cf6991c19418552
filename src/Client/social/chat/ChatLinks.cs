using System.Text.Json.Nodes;
using static Shared.ChatUtils;
using BroadCastType = Shared.BroadCastDefine.BroadCastType;

namespace Client;

/// <summary>Opens the targets of links in texts. A link's data is a JSON object with a type and the values that this type needs.</summary>
static class ChatLinks
{
    public static JsonObject ToRole(long role, string name) =>
        new() { [JSON_DATE_TYPE] = (int)BroadCastType.ROLE, [JSON_DATA_ROLEID] = role, [JSON_DATA_ROLENAME] = name };

    /// <summary>Does nothing if a value is missing or not a number.</summary>
    public static void Open(JsonObject link)
    {
        switch ((BroadCastType?)Number(link, JSON_DATE_TYPE))
        {
            case BroadCastType.ROLE when Number(link, JSON_DATA_ROLEID) is { } role && !MainCharManager.Instance.getIsSelf(role):
                RoleManager.Instance.send_inspect_role_base_generic_c2s(role);
                break;
            case BroadCastType.HERO when Number(link, JSON_DATA_HEROPROTOID) is { } hero:
                HeroInfoManager.ShowGeneralInfo(BaseData.OfHero((int)hero));
                break;
            case BroadCastType.ZOMBIEBOSS when Number(link, JSON_DATA_ZOMBIEBOSSID) is { } boss:
                ZombieBossManager.Instance.send_zombie_boss_query_friend_boss_c2s(boss);
                break;
            case BroadCastType.HELP:
                PopWindowManager.Instance.open(WndNameDefine.GUILD_HELP_WND);
                break;
        }
    }

    static long? Number(JsonObject link, string key) => long.TryParse(link[key]?.ToString(), out var number) ? number : null;
}
