/*
 * Lets the user share their own invitation code and claim rewards for it, or enter a code from
 * someone else. One tab shows InvitationNode with the reward list, the other convertNode with the
 * input. The labels and the submit button are filled from FriendManager's code data when events
 * are registered, and again when the matching event is published. A submitted code goes to
 * FriendManager, and the button changes with FRIEND_INIITATION_UDAPTETAG.
 */
using static Client.Event;

namespace Client;

[Template("Friend/InvitationPanel")]
public sealed partial class InvitationPanel : BaseWnd
{
    const int OwnCodeTab = 0, CodeLength = 7;

    [Asset(PathManager.BASE_ITEM_CELL_PATH)] Template m_itemcellGo;

    [Node("Tab")] Node m_tabnode;
    [Node] Node InvitationNode;
    [Node("InvitationNode/TitleLb")] UILabel countLb;
    [Node("InvitationNode/BottomNode/InvitaCode/codeLb")] UILabel codeLb;
    [Node("InvitationNode/BottomNode/TipsNode/ContentLb")] UILabel codeTipsLb;
    [Node("InvitationNode/BottomNode/Btn")] Node copyBtn;
    [Node("InvitationNode/ContentNode/Node")] QorGridList m_grid;
    [Node] Node convertNode;
    [Node("convertNode/Input")] UIInput codeInput;
    [Node("convertNode/BtnNode")] UISprite submitSp;
    [Node("convertNode/BtnNode/Label")] UILabel submitLb;
    [Node("convertNode/ItemPos")] Node ItemPos;

    WoxIconTab m_tab = null!;
    int m_currentTab;

    static FriendCodeData CodeData => FriendManager.Instance.getCodeData();

    protected override void init() => m_tab = TabRow.Create(m_tabnode, onSelectTab, null, "FRIEND_INVITATION_1", "FRIEND_INVITATION_0");

    protected override void initFixLb() => codeTipsLb.Text = Text("FRIEND_INVATION_CODEDES_STR", FriendCodeData.MinInvitedLevel);

    protected override void onInitLoadCompleted()
    {
        // Attached before the grid gets any data, since InvitationCell needs the template by the
        // time its initCell runs.
        m_grid.OnCreateCell += node => node.GetOrAdd<InvitationCell>().SetItemcellGo(m_itemcellGo);
        m_grid.init();
        InvitationCell.ShowFirstReward(m_itemcellGo.Create(ItemPos).Add<BaseItemCell>(), friend_invite_submit_rewards_proto.Instance.Find("1")?.rewards);
    }

    protected override void registEvent()
    {
        submitSp.Node.OnClick(onClickConvertHandle);
        copyBtn.OnClick(() => GameUtils.CopyStr(codeLb.Text));
        RunNowAndOn(UpdateFriendnum, FRIEND_INIITATION_UDAPTE);
        RunNowAndOn(UpdateConvert, FRIEND_INIITATION_UDAPTETAG);
    }

    protected override void initWnd() => setChooseTab(OwnCodeTab);

    public void setChooseTab(int index)
    {
        // Set before the tab is selected, so that onSelectTab stops at its comparison if the
        // selection is reported back to it.
        m_currentTab = index;
        m_tab.OnSetSelected(index, true);
        (InvitationNode.Active, convertNode.Active) = (index == OwnCodeTab, index != OwnCodeTab);
        // Passes a new list, so the grid does not hold the table's own collection.
        if (index == OwnCodeTab) m_grid.SetData([.. friend_invite_invited_reward_proto.Instance._table]);
    }

    void onSelectTab(int index)
    {
        if (index != m_currentTab) setChooseTab(index);
    }

    void UpdateFriendnum() =>
        (countLb.Text, codeLb.Text) = (Text("FRIEND_INVATION_TITLE_STR", CodeData.p_invited_count, FriendCodeData.MinInvitedLevel), CodeData.p_selfcode);

    void UpdateConvert() =>
        (submitSp.SpriteName, submitLb.Text) = CodeData.p_submit_tag ? ("anniu_1", Text("TASK_HISTORY_STR")) : ("anniu_2", Text("FRIEND_CONVERT_BTN_STR"));

    void onClickConvertHandle()
    {
        // Trims the code, since codes that are copied from a message often include a space.
        var code = codeInput.Value.Trim();
        // The length is checked after trimming, so a 7-character code with a space at each end
        // passes, although 9 characters were entered. A code of the wrong length gets the error
        // message even if the user has already submitted one.
        if (code.Length != CodeLength) Notify("FRIEND_ERROR_CODE_STR");
        else if (CodeData.p_submit_tag) Notify("FRIEND_HISTORY_CODE_STR");
        else FriendManager.Instance.send_friend_invite_submit_code_c2s(code);
    }
}
