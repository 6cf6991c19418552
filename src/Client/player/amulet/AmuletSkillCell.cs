using static Shared.ItemAttrKey;

namespace Client;

/// <summary>
/// A skill of an amulet, with its level or a lock. The cell is updated when the amulet's grade changes. Tapping the cell shows the skill's
/// description.
/// </summary>
[Template("Amulet/AmuletSkillIcon")]
public sealed partial class AmuletSkillCell : NewQorBaseCell<BaseSkillData>
{
    const float UnlockTime = 0.2f;

    [Node("bg")] UISprite m_bg;
    [Node("bg/icon")] UISprite m_iconSp;
    [Node("bg/LevelNode")] Node m_levelBgGo;
    [Node("bg/LevelNode/levelLb")] UILabel m_levelLb;
    [Node("bg/LockNode")] Node m_lockGo;

    ItemVo? m_itemdata;
    int maxlevel, m_index, m_shownLevel;

    /// <param name="level">The highest level of the skill.</param>
    /// <param name="index">The index among the additional skills. -1 for the main skill.</param>
    /// <param name="item">The amulet whose changes the cell follows, or null.</param>
    public void setAmuletdata(int level, int index, ItemVo? item)
    {
        maxlevel = level;
        m_index = index;
        m_itemdata = item;
    }

    protected override void registEvent()
    {
        m_bg.Node.OnClick(() =>
        {
            if (m_data is not null) TipsManager.Instance.DirectOpenAmuletSkillTips(m_data, maxlevel, Node.Parent!.Position, m_index, true, 0, 0);
        });
        Subscribe(Event.ITEM_UPDATE, amuletchange);
    }

    protected override void initCell()
    {
        if (m_data is null) return;
        m_iconSp.SpriteName = m_data.m_skill_icon;
        ShowLevelNumber(m_data.m_skilllevel);
        ShowLock(m_data.m_skilllevel < 1);
    }

    void ShowLevelNumber(int level)
    {
        m_shownLevel = level;
        m_levelLb.Text = NumberTexts.Of(level);
    }

    void ShowLock(bool isLocked)
    {
        (m_lockGo.Active, m_levelBgGo.Active) = (isLocked, !isLocked);
        UIUtils.SetEnabledColor(m_bg, !isLocked);
        UIUtils.SetEnabledColor(m_iconSp, !isLocked);
    }

    void amuletchange(long id)
    {
        if (m_itemdata is null || m_index < 0 || id != m_itemdata.getValueInt64(ITEM_ATTR_ID)) return;
        if (AmuletManager.SkillsOf(m_itemdata, ITEM_ATTR_MINOR_SKILLIDS).ElementAtOrDefault(m_index) is not { } skill) return;
        m_data = skill;
        if (skill.m_skilllevel != m_shownLevel + 1)
        {
            initCell();
            return;
        }
        Node.Get<UIEffect>()?.play();
        ShowLevelNumber(skill.m_skilllevel);
        DelayCall(UnlockTime, () => ShowLock(m_shownLevel < 1));
    }
}
