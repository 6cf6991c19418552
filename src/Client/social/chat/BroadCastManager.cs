using System.Text.Json.Nodes;
using static Shared.BroadCastDefine;
using static Shared.ChatUtils;

namespace Client;

/// <summary>Converts broadcasts of the server into chat lines, by filling in the placeholders of a template.</summary>
public sealed partial class BroadCastManager : BaseManager<BroadCastManager>
{
    system_broadcast_s2c m_serverdata = new();
    /// <summary>The broadcast's parameters, in the order of the template's placeholders.</summary>
    Queue<rkv> m_params = [];

    public void recv_system_broadcast_s2c(system_broadcast_s2c msg)
    {
        (m_serverdata, m_params) = (msg, new(msg.param));
        if (msg.id != BROADCASTGMTAG) showServerBroadcast();
    }

    /// <summary>Shows a broadcast in the chat. Ignores broadcasts without a template, since the server may be newer than the client.</summary>
    public void showServerBroadcast()
    {
        if (broadcast_proto.Instance.FindById(m_serverdata.id) is not { } row) return;
        var caster = m_serverdata.caster;
        var line = new ChatVo { content = analysisTempStr(row), issystem = true, type = (ChatChannelType)row.position, rolename = Text("Chat_0001") };
        if (caster.roleid != 0)
        {
            line.roleid = caster.roleid;
            line.rolename = StripMarkup(caster.rolename);
            line.iconid = caster.icon;
            line.isSelf = MainCharManager.Instance.getIsSelf(caster.roleid);
        }
        ChatManager.Instance.addChat(line, false);
    }

    public string analysisTempStr(broadcast_protoItem broadproto) =>
        string.Concat(broadproto.message.Split('}').Select(static piece => piece.Split('{')).Select(organizeData));

    /// <param name="arrones">One piece of the template: [0] is plain text, [1] is the placeholder after it, such as "L|ffcc00| more". The last piece has no [1].</param>
    public string organizeData(string[] arrones)
    {
        if (arrones.Length == 1) return arrones[0];
        var fields = arrones[1].Split('|');
        if (fields[0] is not (BROADCASTMESSAGETYPE_NORMAL or BROADCASTMESSAGETYPE_LINK)) return arrones[0];
        var (link, value) = Read(m_params.TryDequeue(out var param) ? param : null);
        return arrones[0] + AddvalueString(fields[0], value + fields.ElementAtOrDefault(2), fields.ElementAtOrDefault(1) ?? ChatColor.CHAT_NORMALTALK, link.ToJsonString());
    }

    public object? getValue(kvobject[] data, int key) => Array.Find(data, each => each.key == key)?.value;

    public string AddvalueString(string type, string content, string color, string eventlist) =>
        type == BROADCASTMESSAGETYPE_LINK ? HtmlUtils.getUIEventColorText(content, eventlist, color) : HtmlUtils.getUIColorText(content, color);

    (JsonObject Link, string Value) Read(rkv? param)
    {
        var link = new JsonObject { [JSON_DATE_TYPE] = param?.type ?? (int)BroadCastType.HELP };
        if (param is null) return (link, "");
        var first = param.detail.FirstOrDefault()?.value;
        switch ((BroadCastType)param.type)
        {
            case BroadCastType.ROLE:
                var name = StripMarkup($"{getValue(param.detail, SYSTEM_BROAD_TYPE_KEY_DEFAULT_STRING)}");
                (link[JSON_DATA_ROLEID], link[JSON_DATA_ROLENAME]) = (Number(param), name);
                return (link, name);
            case BroadCastType.HERO:
                link[JSON_DATA_HEROPROTOID] = Id();
                return (link, Text(servant_hero_proto.Instance.FindById(Id())?.namekey));
            case BroadCastType.ITEM_PROTOID:
                return (link, Text(item_proto.Instance.FindById(Id())?.name));
            case BroadCastType.ADVENTURE:
                return (link, Text(instance_explore_level_proto.Instance.FindById(Id())?.name));
            case BroadCastType.ZOMBIEBOSS:
                link[JSON_DATA_ZOMBIEBOSSID] = Number(param);
                return (link, "");
            default:
                return (link, StripMarkup($"{first}"));
        }

        int Id() => Convert.ToInt32(first, CultureInfo.InvariantCulture);
    }

    long Number(rkv param) => Convert.ToInt64(getValue(param.detail, SYSTEM_BROAD_TYPE_KEY_DEFAULT_INT64), CultureInfo.InvariantCulture);

    /// <summary>Removes markup from a player's name, since it could end the surrounding link or start a new one.</summary>
    static string StripMarkup(string text) => TextRules.StripTags(text).Replace("<", "").Replace(">", "");
}
