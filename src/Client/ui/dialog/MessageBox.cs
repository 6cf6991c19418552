/*
 * Fills a message box from a DialogVo and reports the player's answer through one of its
 * callbacks. DialogManager adds the component and passes the record with setData. The init method
 * must run before initWnd, because SetInfo needs the symbol label created there. Buttons, the
 * close button and clicks outside all end in hidden, which closes the window and runs at most one
 * callback.
 */
namespace Client;

/// <summary>A message box with up to two buttons. Pressing a button closes it.</summary>
public sealed partial class MessageBox : BaseWnd
{
    const int m_itemWith = 215;
    const int ShortTextHeight = 54;
    const float RefreshTime = 1;

    [Argument] DialogVo m_data = new();
    [Node("actionnode/tipnode")] Node tipnode;
    [Node("actionnode/tipnode/titleLb")] UILabel titleLb;
    [Node("actionnode/shownode/closeBtn")] Node closeBtn;
    [Node("actionnode/shownode/contentnode/desLb")] UILabel desLb;
    [Node("actionnode/shownode/contentnode/tips")] Node tips;
    [Node("actionnode/shownode/contentnode/ressp")] Node ressp;
    [Node("actionnode/shownode/contentnode/contentdesnode")] Node contentdesnode;
    [Node("actionnode/shownode/contentnode/contentdesnode/titleLb")] UILabel contentTitleLb;
    [Node("actionnode/shownode/contentnode/contentdesnode/desLb")] UILabel contentDesLb;
    [Node("actionnode/shownode/contentnode/itemNode")] Node itemNode;
    [Node("actionnode/shownode/contentnode/itemNode/itemGo")] Node itemGo;
    [Node("actionnode/shownode/Bottom/BtnOK")] UIButton BtnOK;
    [Node("actionnode/shownode/Bottom/BtnCancel")] UIButton BtnCancel;
    [Node("actionnode/shownode/Bottom/BtnMid")] UIButton BtnMid;

    SymbolLabel m_symbolLabel = null!;
    /// <summary>
    /// Starts one interval in the past, so that the first refresh is already due when the clock is
    /// at 0.
    /// </summary>
    double m_lastTime = -RefreshTime;
    bool isAnswered;

    public DialogVo Args => m_data;

    public override bool MustAnswer => m_data.MustAnswer;

    protected override void init()
    {
        m_closeBtn = closeBtn;
        m_symbolLabel = tips.Add<SymbolLabel>();
        m_symbolLabel.setLabelAndSprite(desLb, ressp);
    }

    protected override void initFixLb()
    {
        titleLb.Text = DialogTexts.Title;
        tipnode.Active = titleLb.Text.Length > 0;
    }

    protected override void initWnd()
    {
        SetInfo(m_data.info ?? "");
        Set(BtnOK, m_data.btnLeftstr, DialogTexts.Ok, m_data.btnLeftIconstr, onLeft);
        Set(BtnCancel, m_data.btnRightstr, DialogTexts.Cancel, m_data.btnRightIconstr, onRight);
        Set(BtnMid, m_data.btnMidstr, DialogTexts.Ok, null, onMid);
        // TWO and ITEM show the left and right buttons, ONE shows only the middle one, and NONE
        // shows none of them.
        BtnOK.Node.Active = BtnCancel.Node.Active = m_data.showBtnType is not (DialogShowBtnType.NONE or DialogShowBtnType.ONE);
        BtnMid.Node.Active = m_data.showBtnType == DialogShowBtnType.ONE;
        // Without answer buttons, the close button appears even if the caller turned it off, so
        // that a visible way to close remains.
        closeBtn.Active = m_data.IsshowcloseBtn || m_data.showBtnType == DialogShowBtnType.NONE;
        // Must come after SetInfo, because the position of the prices depends on the height of the
        // text.
        if (m_data.showBtnType == DialogShowBtnType.ITEM) initItemNode();
        if (m_data.isShowdes) ShowDescription();
    }

    public override void onClickOutOfSelf()
    {
        if (m_data.isAutoClose) hidden(m_data.closeFunc);
    }

    public override void CloseWnd(bool formclickcloseBtn) => hidden(m_data.closeFunc);

    void onLeft() => hidden(m_data.btnLeftFunc);

    void onRight() => hidden(m_data.btnRightFunc);

    void onMid() => hidden(m_data.btnMidFunc);

    protected override void OnUpdate()
    {
        if (m_data.showInfoType != DialogInfoType.UPDATEINFO || World.Clock.RealTime < m_lastTime + RefreshTime) return;
        m_lastTime = World.Clock.RealTime;
        // A null result keeps the current text.
        if (m_data.getInfoFunc?.Invoke(m_data.getInfoFuncParam) is { } text) SetInfo(text);
    }

    void SetInfo(string text) => m_symbolLabel.text = text;

    void ShowDescription()
    {
        tips.Active = false;
        contentdesnode.Active = true;
        (contentTitleLb.Text, contentDesLb.Text) = (m_data.btntitlestr ?? "", m_data.info ?? "");
    }

    void initItemNode()
    {
        var costs = m_data.itemList ?? [];
        var height = (int)desLb.TextSize.Y;
        itemNode.Active = true;
        itemGo.Active = false;
        // Centres the row: three prices start at -2 * 107 = -214, so the slots are at -214, 1 and
        // 216. Text higher than 54 pushes the row down by half of the excess: a height of 74 gives
        // -10 - 20 = -30.
        itemNode.LocalPosition = new Vector3((1 - costs.Count) * (m_itemWith / 2), height <= ShortTextHeight ? -20 : (ShortTextHeight - height) / 2 - 20, 0);
        for (var i = 0; i < costs.Count; i++)
        {
            // Each entry needs at least two numbers, or this throws.
            var (id, count) = (costs[i].list[0], costs[i].list[1]);
            // The inactive itemGo is only a template, so each copy must be activated.
            var slot = itemGo.Clone();
            slot.Active = true;
            slot.LocalPosition = new Vector3(m_itemWith * i, 0, 0);
            slot.Child("itemSp").Get<UISprite>()!.SpriteName = ItemUtil.getSmallIconPath(id);
            slot.Child("countLb").GetOrAdd<PriceLabel>().Show(id, count, string.Format(StringDefine.multiStr, count));
        }
    }

    static void Set(UIButton button, string? text, string defaultText, string? icon, Action press)
    {
        button.Node.Child("btnLb").Get<UILabel>()!.Text = string.IsNullOrEmpty(text) ? defaultText : text;
        if (!string.IsNullOrEmpty(icon)) button.NormalSprite = icon;
        button.Node.OnClick(press);
    }

    /// <summary>Closes the message box before running the action, because the action may open another one.</summary>
    void hidden(Action<MessageResult>? action)
    {
        // A second press, or a click after the window is destroyed, must not run another callback.
        if (isAnswered || IsDestory) return;
        // Set before hiding, so that a call back into this method while the window closes returns
        // immediately.
        isAnswered = true;
        PopWindowManager.Instance.hide(MyWndname, true);
        action?.Invoke(new MessageResult());
    }
}
