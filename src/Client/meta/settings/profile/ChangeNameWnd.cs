namespace Client;

/// <summary>
/// Changes the player's name. The first change is free. Later changes cost a special item or, if the player does not have one, gold.
/// </summary>
public sealed partial class ChangeNameWnd : BaseWnd
{
    const int RenameCardId = GameValueDefine.CHANGE_NAME_ITEM_PROTO;
    const int Gold = 2;

    [Node("actionnode/shownode/namenode/nameInput")] UIInput m_nameInput;
    [Node("actionnode/shownode/freetipnode")] Node m_freenode;
    [Node("actionnode/shownode/Bottom/QuitBtn")] Node m_quitBtn;
    [Node("actionnode/shownode/Bottom/changeBtn")] Node m_changeBtn;
    [Node("actionnode/shownode/Bottom/changeBtn/costnode")] Node m_costform;
    [Node("actionnode/shownode/Bottom/changeBtn/costnode/itemnode")] Node m_costitemform;
    [Node("actionnode/shownode/Bottom/changeBtn/costnode/itemnode/costsp")] UISprite m_costSp;
    [Node("actionnode/shownode/Bottom/changeBtn/costnode/itemnode/costLb")] UILabel m_costLb;
    [Node("actionnode/shownode/Bottom/changeBtn/costnode/goldnode")] Node m_costGoldform;
    [Node("actionnode/shownode/Bottom/changeBtn/costnode/goldnode/costsp")] Node m_rescostTip;
    [Node("actionnode/shownode/Bottom/changeBtn/costnode/goldnode/costLb")] PriceLabel m_rescostLb;

    static int Cost => GameUtils.getCommanValue(CommonValueDefine.COMMON_BUY_CHANGE_NAME_CARD_VALUE);
    static bool IsFree => !SettingManager.Instance.getIsHadModifyName();
    static bool HasCard => ItemUtil.getItemNum(RenameCardId) > 0;

    public override void SetFrame(Template template) => AddFrame(template, "CHANGENAME_TITLE_STR");

    protected override void init() => m_nameInput.LimitName();

    protected override void initWnd() => RefreshOnChange(ShowCost);

    void ShowCost()
    {
        (m_freenode.Active, m_costform.Active) = (IsFree, !IsFree);
        if (IsFree) return;
        (m_costitemform.Active, m_costGoldform.Active) = (HasCard, !HasCard);
        if (HasCard)
        {
            m_costSp.SpriteName = ItemUtil.getIconPath(RenameCardId);
            m_costLb.Text = "1";
            return;
        }
        m_rescostTip.GetOrAdd<BaseResTips>().setProtoId(Gold, 0, true);
        m_rescostLb.Show(Gold, Cost);
    }

    protected override void registEvent()
    {
        m_quitBtn.OnClick(Hide);
        m_changeBtn.OnClick(onCkickChange);
    }

    void onCkickChange()
    {
        var name = m_nameInput.PlainText();
        if (name.Length == 0) Notify("CHANGE_ROLE_INPUT_NAME_EMPTY_TIP_STR");
        else if (name == MainCharManager.Instance.getAttrValue(ATTR_NAME) as string) Notify("CHANGE_ROLE_SAME_NAME_STR");
        else DialogManager.Instance.AskBeforePaying(HasCard || IsFree ? 0 : Cost, () => SettingManager.Instance.send_modify_name_gender_c2s(name), Text("CHANGENAME_COST_TIP_STR", Cost));
    }
}
