namespace Client;

public sealed partial class CreateGuildWnd : GuildSettingsWnd
{
    [Node("ContentNode/GuildName")] Node nameNode;
    [Node("ContentNode/GuildCode")] Node codeNode;
    [Node("CreatBtn/Goldnode/priceLb")] PriceLabel priceLb;

    GuildEntry nameEntry = null!, codeEntry = null!;

    static int Price => GUILD_COMMAND.Value(GUILD_COMMAND.GOLD_NUM);
    static long Gold => MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_GOLD);

    protected override string Code => codeEntry.IsOk ? codeEntry.Value : "";

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILD_GREATE_BTN_STR");

    protected override void init()
    {
        (nameEntry, codeEntry) = (nameNode.Add<GuildEntry>(), codeNode.Add<GuildEntry>());
        nameEntry.SetUpForName();
        codeEntry.SetUpForCode();
        codeEntry.Checked += isOk =>
        {
            if (isOk) UpdateIconNode();
        };
        base.init();
    }

    protected override void registEvent()
    {
        base.registEvent();
        Subscribe(Event.GUILD_OWNER, OwnerGuild);
    }

    protected override void initWnd()
    {
        Begin(new GuildEmblem(1, 1, 1, 1), GuildJoinRules.Open, (int)GameLanguageManager.Instance.Lan);
        priceLb.Show(ResourceTypeDefine.GOLD, Price);
        base.initWnd();
    }

    protected override void OnCreateItem()
    {
        if (Gold < Price) ChargeManager.Instance.OpenNormalBuyResource(Price);
        else if (nameEntry.Value.Length == 0) Notify("GUILD_NAMEERRORALL_STR");
        else if (codeEntry.Value.Length == 0) Notify("GUILD_CODEERRORALL_STR");
        else DialogManager.Instance.AskBeforePaying(Price, () =>
            GuildManager.Instance.send_guild_create_c2s(StringUtils.StripEmojiSymbols(nameEntry.Value), codeEntry.Value, JoinRule, Language, Symbol));
    }

    void OwnerGuild()
    {
        CloseWnd(false);
        PopWindowManager.Instance.open(WndNameDefine.GUILD_INFO_WND);
    }
}
