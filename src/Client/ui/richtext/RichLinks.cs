using System.Text.Json.Nodes;

namespace Client;

/// <summary>Opens the targets of links in texts. A link's data is a JSON object with a "TYPE" and the values that this type needs.</summary>
public static class RichLinks
{
    enum Target { Role = 1, Hero = 4, ZombieBoss = 7, GuildHelp = 99 }

    const int HeroType = 11;

    /// <summary>Does nothing if a value is missing or not a number.</summary>
    public static void Open(JsonObject link)
    {
        switch ((Target?)Number(link, "TYPE"))
        {
            case Target.Role when Number(link, "ROLEID") is { } role && role != MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_ID):
                RoleManager.Instance.send_inspect_role_base_generic_c2s(role);
                break;
            case Target.Hero when Number(link, "HEROPROTOID") is { } hero:
                PopWindowManager.Instance.open("HeroInfoWnd", [OpenHeroInfotype.Proto, new List<BaseData> { new((int)hero, HeroType, 1) }, 0]);
                break;
            case Target.ZombieBoss when Number(link, "ZOMBIEBOSSID") is { } boss:
                ZombieBossManager.Instance.send_zombie_boss_query_friend_boss_c2s(boss);
                break;
            case Target.GuildHelp:
                PopWindowManager.Instance.open("GuildHelpWnd");
                break;
        }
    }

    static long? Number(JsonObject link, string key) => long.TryParse(link[key]?.ToString(), out var number) ? number : null;
}
