using static Client.Event;

namespace Client;

/// <summary>
/// The player's mail in tabs, newest first. One button claims all attached items in the current tab. A second button deletes all messages in this
/// tab.
/// </summary>
public sealed partial class MailWnd : BaseWnd
{
    static readonly MailType[] tabs = [MailType.SYSTEM, MailType.GUILD, MailType.PROPLE];

    [Argument] MailType m_type = MailType.SYSTEM;
    [Asset(PathManager.BASE_LEFTTAB_PATH)] Template tabTemplate;

    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("Right")] Node right;
    [Node("Right/contentview/content")] QorGridList list;
    [Node("Right/bottom/deletebtn")] Node deletebtn;
    [Node("Right/bottom/allgetbtn")] Node allgetbtn;
    [Node] Node writeBtn;
    [Node("Nomail")] Node nomail;

    BaseIconTab m_tab = null!;
    MailVo[] tempdata = [];
    /// <summary>The mail that was opened last.</summary>
    MailVo? p_selectData;
    float m_normal_x;

    static MailManager Manager => MailManager.Instance;

    protected override void init()
    {
        AddTitleBar(titlePlace, "MAIL_TITLE_STR").setResType(ResourceTypeDefine.GOLD);
        m_normal_x = deletebtn.LocalPosition.X;
        list.OnCreateCell += node => node.GetOrAdd<MailCell>().p_OnChooseFunc = onSelectMail;
        list.init();
    }

    protected override void registEvent()
    {
        m_tab = BaseIconTab.Create(tabTemplate, Node, setChooseTab,
            ("MAIL_SYSTEM_STR", "yeqian_icon_xitong"), ("MAIL_GUILD_STR", "yeqian_icon_gerenjilu"), ("MAIL_PEOPLE_STR", "yeqian_icon_haoyou"));
        deletebtn.OnClick(onClickDelete);
        allgetbtn.OnClick(onClickAllGet);
        writeBtn.OnClick(static () => Manager.Write());
        Subscribe(MAIL_ARRIVE, _ => onMailArrive());
        Subscribe(MAIL_DELETE, updateOnDelete);
        Subscribe(MAIL_DELETEALL, DeleteAllMail);
        RunNowAndOn(ShowUnreadDots, MAIL_ARRIVE, MAIL_READ, MAIL_DELETE, MAIL_DELETEALL);
    }

    protected override void initWnd() => m_tab.UpdateTab(getIndexWithType(m_type));

    public int getIndexWithType(MailType type) => type switch
    {
        MailType.SYSTEM or MailType.GM => 0,
        MailType.GUILD => 1,
        _ => 2,
    };

    public void setChooseTab(int index)
    {
        m_type = tabs[index];
        UpdateMail();
    }

    public void UpdateMail()
    {
        var mails = Manager.getAllMailWithType(m_type);
        mails.Sort(Manager.CompareFunc);
        tempdata = [.. mails];
        right.Active = tempdata.Length > 0;
        nomail.Active = tempdata.Length == 0;
        writeBtn.Active = m_type == MailType.PROPLE;
        if (tempdata.Length == 0) return;
        allgetbtn.Active = Manager.MailhaveItem(mails);
        // Moves the delete button to the position of the claim button while the claim button is hidden.
        deletebtn.LocalPosition = deletebtn.LocalPosition with { X = allgetbtn.Active ? m_normal_x : allgetbtn.LocalPosition.X };
        list.SetData(tempdata, 0, false, false);
    }

    public void updateOnDelete(long mailId)
    {
        if (p_selectData?.p_mailId == mailId) p_selectData = null;
        UpdateMail();
    }

    public void DeleteAllMail()
    {
        p_selectData = null;
        UpdateMail();
    }

    void onMailArrive()
    {
        UpdateMail();
        if (Array.FindIndex(tempdata, mail => mail.p_mailId == p_selectData?.p_mailId) is >= 0 and var index) list.DirectToIndex(index);
    }

    void onSelectMail(MailCell chosen)
    {
        if (chosen.GetData() is not MailVo mail) return;
        p_selectData = mail;
        if (!mail.IsRead)
        {
            Manager.send_mail_read_c2s(mail.p_mailId);
            Manager.setMailHadRead(mail.p_mailId);
        }
        PopWindowManager.Instance.open(WndNameDefine.MAILINFO_WND_NAME, [mail]);
    }

    void onClickDelete()
    {
        if (Manager.getMailHaveRewardByType(m_type))
        {
            DialogManager.Instance.AskBeforeLoss(Text("MAIL_LANGUAGE_DELETE_ALL_TIP_STR"), () => Manager.send_mail_delete_all_c2s((byte)m_type));
            return;
        }
        Manager.send_mail_delete_all_c2s((byte)m_type);
        if (m_type == MailType.SYSTEM) Manager.send_mail_delete_all_c2s((byte)MailType.GM);
    }

    void onClickAllGet()
    {
        if (Manager.getMailHaveRewardByType(m_type)) Manager.send_mail_obtain_all_c2s((byte)m_type);
        else NotifyError("MAIL_LANGUAGE_NO_CAN_GET_REWARD_STR");
    }

    void ShowUnreadDots()
    {
        for (var i = 0; i < tabs.Length; i++) m_tab.UpdateTips(i, Manager.getAllMailWithType(tabs[i]).Exists(static mail => !mail.IsRead));
    }
}
