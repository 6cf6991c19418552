namespace Client;

/// <summary>Lets the player rename the town. The server checks the name.</summary>
public sealed partial class BuildingInfoChangeNameWnd : BaseWnd
{
    [Node("actionnode/shownode/namenode/nameInput")] UIInput m_nameInput;
    [Node("actionnode/shownode/Bottom/QuitBtn")] Node m_quitBtn;
    [Node("actionnode/shownode/Bottom/changeBtn")] Node m_changeBtn;

    public override void SetFrame(Template template) => AddFrame(template, "BUILDING_INFO_CHANGENAME_TITLE_STR");

    protected override void init() => m_nameInput.LimitName();

    protected override void registEvent()
    {
        m_quitBtn.OnClick(Hide);
        m_changeBtn.OnClick(onCkickChange);
    }

    void onCkickChange()
    {
        var name = m_nameInput.PlainText();
        if (name.Length == 0) Notify("CHANGE_ROLE_INPUT_NAME_EMPTY_TIP_STR");
        else BuildingInfoManager.Instance.send_building_info_modify_name_c2s(name);
    }
}
