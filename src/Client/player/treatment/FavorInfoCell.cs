using System.Collections;

namespace Client;

/// <summary>The benefits of a trust level. Grey until the hero has reached it.</summary>
[Template("Favor/FavorInfoCell")]
public sealed partial class FavorInfoCell : NewQorBaseCell<FavorInfoData>
{
    const int normalheight = 30, lineposition = -2, Width = 520;
    const float FlashTime = 1;

    [Node("title/Label")] UILabel m_levelLb;
    [Node("title/Sprite")] UISprite m_titleSp;
    [Node("title/Sprite1")] Node m_flash;
    [Node("NormalLb")] UILabel m_normalLb;
    [Node("LockNode")] Node m_lockNode;
    [Node("LockNode/LockLb")] UILabel m_lockLb;
    [Node("line")] Node m_line;

    long m_heroid;
    int height;

    public void setHeroId(long heroid) => m_heroid = heroid;

    public override int GetContentWidth() => Width;
    public override int GetContentHeight() => height;

    protected override void registEvent() => Subscribe(Event.FAVOR_UPDATLEVEL, UpdateLevel);

    protected override void initCell()
    {
        if (m_data is null) return;
        m_flash.Active = false;
        m_levelLb.Text = m_data.p_level.ToString(CultureInfo.InvariantCulture);
        ShowLock();
        var text = (int)(m_data.p_islock ? m_lockLb : m_normalLb).Height;
        height = normalheight + text;
        m_line.LocalPosition = new Vector3(0, lineposition - text, 0);
        m_line.Active = m_data.p_level < FavorManager.Instance.getinfoList(0, m_data.p_protoid)[^1].p_level;
    }

    void ShowLock()
    {
        var text = Text(m_data.p_skilldes);
        (m_lockNode.Active, m_normalLb.Node.Active) = (m_data.p_islock, !m_data.p_islock);
        (m_lockLb.Text, m_normalLb.Text) = (text, text);
        m_titleSp.Color = m_data.p_islock ? ColorDefine.SYSTEM_GRAY : ColorDefine.WHITE;
    }

    void UpdateLevel(long hero, int level)
    {
        if (m_data is not { p_islock: true } || hero != m_heroid || level < m_data.p_level) return;
        m_data.p_islock = false;
        ShowLock();
        if (Node.ActiveInHierarchy) StartCoroutine(Flash());
    }

    IEnumerator Flash()
    {
        m_flash.Active = true;
        Node.Get<UIEffect>()?.play();
        try
        {
            yield return new Wait(FlashTime);
        }
        finally
        {
            // Must be in a finally block. If the player switches to the other tab, this routine is stopped early, and the flash would stay visible.
            m_flash.Active = false;
        }
    }
}
