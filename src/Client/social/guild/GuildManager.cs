namespace Client;

public sealed partial class GuildManager : BaseManager<GuildManager>
{
    /// <summary>The sprite of the character who is shown next to smaller windows of the guild.</summary>
    public const string HostSprite = "stand_1323";

    static readonly string[] joinRuleKeys = ["", "GUILDLIST0_STR", "GUILDLIST1_STR", "GUILDJOIN_CLOSEDES_STR"];

    readonly GuildData m_data = new();
    readonly GuildMallData m_mallData = new();
    bool m_hadnewhelpnotice;

    public GuildManager()
    {
        regist<GuildNoticeWnd>(WndNameDefine.GUILD_NOTICE_WND);
        regist<CreateGuildWnd>(WndNameDefine.GUILD_CREATE_WND);
        regist<GuildInfoWnd>(WndNameDefine.GUILD_INFO_WND);
        regist<JoinGuildWnd>(WndNameDefine.GUILD_JOIN_WND);
        regist<GuildChooseIconWnd>(WndNameDefine.GUILD_CHOOSEICON_WND);
        regist<GuildChangeWnd>(WndNameDefine.GUILD_CAHNGEGUILD_WND);
        regist<GuildApplyWnd>(WndNameDefine.GUILD_APPLY_WND);
        regist<GuildContralWnd>(WndNameDefine.GUILD_CONTRAL_WND);
        regist<GuildHelpWnd>(WndNameDefine.GUILD_HELP_WND);
        regist<GuildLimitWnd>(WndNameDefine.GUILD_LIMIT_WND);
        regist<GuildmemberContralWnd>(WndNameDefine.GUILD_MEMBERCONTRAL_WND);
        regist<GuildWidgetWnd>(WndNameDefine.GUILD_WIDGET_WND);
        regist<GuildLevelWnd>(WndNameDefine.GUILD_LEVEL_WND);
        regist<GuildApplyHistoryWnd>(WndNameDefine.GUILD_APPLYHISTORY_WND);
        regist<GuildChangeNoticeWnd>(WndNameDefine.GUILD_CHANGENOTICE_WND);
        regist<GuildChangeCodeWnd>(WndNameDefine.GUILD_CHANGECODE);
        regist<GuildChangeNameWnd>(WndNameDefine.GUILD_CHANGENAME);
        MallManager.Instance.RegisterShop(MallType.Guild, ResourceTypeDefine.GUILD_SCORE, FunctionOpenDefine.FUNC_GUILD,
            static () => guild_mall_proto.Instance._table.Select(static row => new MallVo(row)),
            Event.GUILD_MALL_BOUGHE_UPDATE, Event.GUILD_MALL_REFRESH_ALL);
    }

    public GuildData getData() => m_data;

    /// <summary>Returns an attribute of the guild by its key in <see cref="GuildDefine"/>.</summary>
    [ForScripts] public object? getGuildData(int key) => m_data.getValue(key);

    public bool isHaveGuild() => m_data.p_guildid != 0;
    [ForScripts] public bool GetIsHaveGuild() => isHaveGuild();

    /// <summary>The table row with the limits for the guild's level. Null without a guild.</summary>
    public guild_level_protoItem? GetLevelRow() => isHaveGuild() ? guild_level_proto.Instance.FindById(m_data.p_guild_level) : null;

    public bool GetNeedHelp() => m_data.p_needhelpCount > 0;
    public bool HaveRepply(long id) => m_data.HaveRepply(id);
    public List<long> GetApplyList() => m_data.GetApplyList();
    public int GetHadBoughtTimes(int mallId) => m_mallData.GetHadBoughtTimes(mallId);

    public string getGuildApplyStr(int sill) => sill > 0 && sill < joinRuleKeys.Length ? Text(joinRuleKeys[sill]) : "";

    /// <summary>Opens the window of the player's guild. Players without a guild can join or create one instead.</summary>
    public void DoOpenGuild() => PopWindowManager.Instance.OpenOrNotify(isHaveGuild() ? WndNameDefine.GUILD_INFO_WND : WndNameDefine.GUILD_NOTICE_WND);

    /// <summary>
    /// Whether the guild's button needs a badge: if members need help, a Storm Hunt is running, or there are applicants whom the player can accept.
    /// </summary>
    public bool GetGuildTipShow() =>
        isHaveGuild() && (GetNeedHelp() || GuildMysteryManager.Instance.HasNewHunt || IsAgree(m_data.p_position) && m_data.p_applyCount > 0);

    /// <summary>Whether the main screen shows a notice that guild members need help.</summary>
    public bool GetNeedNoticeShow() => isHaveGuild() && m_hadnewhelpnotice;

    public void SetNoticeHadNew(bool hadnewmail)
    {
        if (m_hadnewhelpnotice == hadnewmail) return;
        m_hadnewhelpnotice = hadnewmail;
        Event.GUILD_HELP_NOTICE.Publish();
    }

    public void send_guild_create_c2s(string guildname, string code, int sill, int language, long symbol) =>
        GuildPacket.send_guild_create_c2s(guildname, symbol, code, (byte)sill, (byte)language);

    public void send_guild_query_list_c2s(int language, bool isfilter) => GuildPacket.send_guild_query_list_c2s((byte)language, isfilter ? (byte)1 : (byte)0);

    public void send_guild_search_c2s(string value, int language) => GuildPacket.send_guild_search_c2s(value, (byte)language);

    public void send_guild_modify_option_c2s(int language, int sill, long symbol) =>
        GuildPacket.send_guild_modify_option_c2s(symbol, (byte)sill, (byte)language);

    // Permissions of guild members. The client only uses them to hide buttons. The server checks whether an action is allowed.

    public bool getGuildLimit(int pos, GuildLimit limit) => GuildPermissions.Has(guild_pos_proto.Instance, pos, limit);

    /// <summary>Whether members in one position can perform an action on members in another position, such as removing them from the guild.</summary>
    public bool getGuildDuty(int rolepos, int targetpos, GuildLimit duty) => GuildPermissions.May(guild_pos_proto.Instance, rolepos, targetpos, duty);

    /// <summary>Whether the player can perform an action on guild members in a given position.</summary>
    public bool GetGuildDutyToPos(int targetpos, GuildLimit duty) => getGuildDuty(m_data.p_position, targetpos, duty);

    /// <summary>Whether guild members in a given position can accept applicants.</summary>
    public bool IsAgree(int p_position) => isHaveGuild() && getGuildLimit(p_position, GuildLimit.GUILD_ADD);

    public bool GetIsCanSingUpMyster() => isHaveGuild() && getGuildLimit(m_data.p_position, GuildLimit.GUILD_MYSTER_SINGUP);
}
