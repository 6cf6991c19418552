namespace Client;

public sealed partial class ChooseTitleWnd : ChooseWornWnd
{
    /// <summary>The title to show first. If null, the player's current title is shown.</summary>
    [Argument] int? m_firstId;
    [Node("NameBg/Label")] UILabel m_nameLb;

    protected override int WornId => MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_TITLE);

    protected override WearableVo? Worn => SettingManager.Instance.GetTitleWithId(WornId);

    public override void SetFrame(Template template) => AddFrame(template, "CHANGE_TITLE_STR");

    protected override IEnumerable<WearableVo> Choices => SettingManager.Instance.GetTitleList().Where(static title => !title.p_lock || !title.p_isspeical);

    protected override void initWnd()
    {
        base.initWnd();
        if (m_firstId is { } id) ClickCell(SettingManager.Instance.GetTitleWithId(id));
    }

    protected override void registEvent()
    {
        base.registEvent();
        Subscribe(Event.TITLE_CHANGE, () => CloseWnd(false));
    }

    protected override string TimeText(int seconds) => ServerDataTimeManager.Instance.GetDateTimeHourShowStr(seconds);

    protected override void Wear(WearableVo chosen) => SettingManager.Instance.send_title_change_c2s(chosen.p_id);

    protected override void ShowChosen(WearableVo chosen) => m_nameLb.Text = chosen.Name;

    protected override WornCell AddCell(Node node) => node.GetOrAdd<ChooseTitleCell>();
}

[Template("Setting/ChooseTitleWnd", "GuideNode/Cell")]
public sealed partial class ChooseTitleCell : WornCell
{
    [Node("NameLb")] UILabel m_nameLb;
    [Node("bg")] Node m_bg;
    [Node("chosebg")] Node m_chosebg;
    [Node("NotOpenNode")] Node m_NotOpenNode;

    protected override void initCell()
    {
        base.initCell();
        m_nameLb.Text = m_data!.Name;
        m_NotOpenNode.Active = m_data.p_lock;
    }

    protected override void setChoseBg(bool isChosen) => (m_bg.Active, m_chosebg.Active) = (!isChosen, isChosen);
}
