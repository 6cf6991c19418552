namespace Client;

/// <summary>Changes the guild's name or short code, for a price.</summary>
public abstract partial class GuildTextWnd : BaseWnd
{
    [Argument] string current = "";

    [Node] UILabel TitleLb;
    [Node] Node CreatBtn;
    [Node("CreatBtn/Goldnode/priceLb")] PriceLabel priceLb;

    GuildEntry entry = null!;

    static long Gold => MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_GOLD);

    /// <summary>
    /// The values that each subclass defines: the name of the text field's node, the ID of the table row with the price, and the text keys of the
    /// hint and the confirmation.
    /// </summary>
    protected abstract (string Node, string PriceRow, string Hint, string Question) Words { get; }

    int Price => GUILD_COMMAND.Value(Words.PriceRow);

    protected abstract void Prepare(GuildEntry entry);

    /// <summary>Returns the reason why the text cannot be sent. Empty if it can be sent.</summary>
    protected virtual string ErrorOf(GuildEntry entry) => "";

    /// <summary>Whether the server is still checking the text. If so, Confirm is called again once the server has accepted the text.</summary>
    protected virtual bool IsBeingChecked(GuildEntry entry) => false;

    protected abstract void Send(string text);

    public override void SetFrame(Template frame) => AddFrame(frame, "CHANGENAME_BTN_STR", GuildManager.HostSprite);

    protected override void init()
    {
        entry = Node.Child(Words.Node).Add<GuildEntry>();
        Prepare(entry);
    }

    protected override void initFixLb() => TitleLb.Text = Text(Words.Hint);

    protected override void registEvent() => CreatBtn.OnClick(Confirm);

    protected override void initWnd()
    {
        priceLb.Show(ResourceTypeDefine.GOLD, Price);
        entry.Value = current;
    }

    protected void Confirm()
    {
        if (IsBeingChecked(entry)) return;
        if (ErrorOf(entry) is { Length: > 0 } fault) FlyWordManager.Instance.showSystemTips(fault);
        else if (Gold < Price) ChargeManager.Instance.OpenNormalBuyResource(Price);
        else DialogManager.Instance.AskBeforePaying(Price, () => Send(entry.Value), Text(Words.Question, Price));
    }
}

/// <summary>Renames the guild. The server rejects names that are not allowed.</summary>
public sealed partial class GuildChangeNameWnd : GuildTextWnd
{
    protected override (string Node, string PriceRow, string Hint, string Question) Words =>
        ("GuildName", GUILD_COMMAND.NAMEPRICE, "GUILDDEFAULENAME_STR", "GUILD_CHANGENAMEPRICE_STR");

    protected override void Prepare(GuildEntry entry) => entry.SetUpForName();

    protected override void registEvent()
    {
        base.registEvent();
        Subscribe(Event.GUILD_CHANGENAMESUC, () => CloseWnd(false));
    }

    protected override void Send(string text) => GuildManager.Instance.send_guild_modify_name_c2s(text);
}

/// <summary>Changes the guild's short code, after the server has checked that no other guild uses it.</summary>
public sealed partial class GuildChangeCodeWnd : GuildTextWnd
{
    protected override (string Node, string PriceRow, string Hint, string Question) Words =>
        ("GuildCode", GUILD_COMMAND.CODEPRICE, "GUILDDEFAULECODE_STR", "GUILD_CHANGECODEPRICE_STR");

    protected override void Prepare(GuildEntry entry) => entry.SetUpForCode();

    protected override void registEvent()
    {
        base.registEvent();
        Subscribe(Event.GUILD_CHANGECODESUC, () => CloseWnd(false));
    }

    protected override bool IsBeingChecked(GuildEntry entry) => entry.DelayUntilChecked(Confirm);

    protected override string ErrorOf(GuildEntry entry) => entry.IsOk ? "" : entry.Fault.Length > 0 ? entry.Fault : Text("GUILDDEFAULECODE_STR");

    protected override void Send(string text) => GuildManager.Instance.send_guild_modify_code_c2s(text);
}
