using static Shared.ItemAttrKey;

namespace Client;

/// <summary>Shows a new title or frame. The player can wear it immediately, or open the list of all titles or frames.</summary>
public sealed partial class FrameItemWnd : BaseWnd
{
    const int FramesTab = 1;

    [Argument] ItemVo m_data;
    [Node("BtnOK")] Node m_leftBtn;
    [Node("BtnCancel")] Node m_RightBtn;
    [Node("contentnode/desLb")] UILabel m_desLb;
    [Node("contentnode/TitleNode")] Node m_titleGo;
    [Node("contentnode/TitleNode/Label")] UILabel m_titlenameLb;
    [Node("contentnode/TitleNode/reasonLb")] UILabel reasonLb;
    [Node("contentnode/FrameNode")] Node m_frameGo;
    [Node("contentnode/FrameNode/bg/icon")] UISprite m_frameiconSp;
    [Node("contentnode/FrameNode/bg/faceSp")] UISprite faceSp;

    bool IsFrame => m_data.getValueInt32(ITEM_ATTR_TYPE) == (int)ItemDefine.ItemType.FRAME;

    public override void SetFrame(Template template) => AddFrame(template, "COMMON_PASS_REWARD_TITLE_STR");

    protected override void initWnd()
    {
        (m_frameGo.Active, m_titleGo.Active) = (IsFrame, !IsFrame);
        m_desLb.Text = Text(IsFrame ? "FRAME_GETFRAME_STR" : "FRAME_GTETITLE_STR");
        faceSp.SpriteName = ChooseFrameWnd.WornIcon?.p_iconStr ?? "";
        if (IsFrame) m_frameiconSp.SpriteName = m_data.getValueString(ITEM_ATTR_ICON) ?? "";
        else (m_titlenameLb.Text, reasonLb.Text) = (m_data.getValueString(ITEM_ATTR_NAME) ?? "", Text(title_proto.Instance.FindById(m_data.getValueInt32(ITEM_ATTR_PROTO))?.des));
    }

    protected override void registEvent()
    {
        m_leftBtn.OnClick(Wear);
        m_RightBtn.OnClick(OpenChoiceWindow);
    }

    void Wear()
    {
        var id = m_data.getValueInt32(ITEM_ATTR_PROTO);
        if (IsFrame) SettingManager.Instance.send_frame_change_c2s(id);
        else SettingManager.Instance.send_title_change_c2s(id);
        CloseWnd(false);
    }

    void OpenChoiceWindow()
    {
        if (IsFrame) PopWindowManager.Instance.open(WndNameDefine.CHOOSE_FRAME_WND, [FramesTab]);
        else PopWindowManager.Instance.open(WndNameDefine.CHOOSE_TITLE_WND, [m_data.getValueInt32(ITEM_ATTR_PROTO)]);
        CloseWnd(false);
    }
}
