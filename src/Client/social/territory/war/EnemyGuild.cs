namespace Client;

public sealed partial class EnemyGuild : WoxComponent
{
    const int CaptionGap = 8, AnyLanguage = -1;

    [Node] Node SymbolPos;
    [Node] UILabel guildnameLb;
    [Node] UILabel honourstrLb;
    [Node] UILabel honourLb;
    [Node] Node detectBtn;

    g_t_oppo_g_base? shown;
    bool isSearching;

    public void Show(g_t_oppo_g_base guild)
    {
        shown = guild;
        guildnameLb.Text = guild.name;
        honourstrLb.Text = Text("Common_MAOHAO_Str", Text("GUILD_TERRITORY_PROSPERITY"));
        honourLb.Text = NumberTexts.Of(guild.prosperity);
        honourLb.Node.LocalPosition = honourLb.Node.LocalPosition with { X = honourstrLb.Node.LocalPosition.X + honourstrLb.Width + CaptionGap };
        SymbolPos.GetOrAdd<GuildSymbolCell>().SetData(guild.code, guild.symbol);
    }

    protected override void onCreated()
    {
        detectBtn.OnClick(() =>
        {
            isSearching = true;
            GuildManager.Instance.send_guild_search_c2s(shown!.name, AnyLanguage);
        });
        Subscribe(Event.GUILD_SEARCHAPPLYLIST, found =>
        {
            if (!isSearching) return;
            isSearching = false;
            if (Array.Find(found, guild => guild.guildid == shown!.guildid) is { } about)
                PopWindowManager.Instance.open(WndNameDefine.GUILD_WIDGET_WND, [GuildApplyOpenType.GUILD_LIST, new GuildBaseData(about)]);
        });
    }
}
