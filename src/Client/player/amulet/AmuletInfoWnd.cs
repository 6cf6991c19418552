/*
 * Shows one amulet from a list and lets the player step through the others with the arrows.
 * InitData stores the list and the start index, and MakeSkillCells builds the skill cells.
 * OnChangeShowIndex is the path for a full redraw, shared by initWnd and Browse: UpdateUI turns
 * m_curshowindex into m_choosedata and amuletproto, and the later steps read those. The reform and
 * rebuild buttons pass m_choosedata on to other windows.
 */
using static Shared.ItemAttrKey;
using static Shared.ResourceTypeDefine;

namespace Client;

/// <summary>The details of an amulet. Players can raise its level here and, at certain levels, its grade.</summary>
public sealed partial class AmuletInfoWnd : BaseWnd
{
    [Node("WndBg/BaseWndTitle")] Node titlePlace;
    [Node("leftmiddle/amulettex")] Node amulettex;
    [Node("leftmiddle/leftArrowBtn")] Node m_leftArrowBtn;
    [Node("leftmiddle/rightArrowBtn")] Node m_rightArrowBtn;
    [Node("leftmiddle/ReformBtn")] Node m_reformBtn;
    [Node("leftmiddle/ReBuildBtn")] Node m_rebuildBtn;
    [Node("leftmiddle/NameBg/NameLb")] UILabel m_nameLb;
    [Node("RightNode/SkillNode/cell")] Node m_skillGo;
    [Node("RightNode/SkillNode/{0..2}")] Node[] m_skillPlaces;

    /// <summary>
    /// A single amulet is stored as a list of one, so browsing needs no special case and both
    /// arrows stay hidden.
    /// </summary>
    List<ItemVo> m_alllist = [];
    int m_curshowindex;
    ItemVo m_choosedata = null!;
    amulet_protoItem? amuletproto;
    AmuletSkillCell m_mainskill = null!;
    AmuletSkillCell[] m_secendSkills = [];

    /// <summary>
    /// Read from the item on each access, so it follows item changes and browsing. UpdateUI must
    /// have set m_choosedata first.
    /// </summary>
    int Level => m_choosedata.getValueInt32(ITEM_ATTR_LEVEL);
    int Grade => m_choosedata.getValueInt32(ITEM_ATTR_GRADE);

    /// <param name="list">An amulet, or a list of amulets and the index of the one to show.</param>
    protected override void InitData(object?[] list) => (m_alllist, m_curshowindex) = list is [List<ItemVo> all, var index, ..]
        ? (all, Math.Clamp(Convert.ToInt32(index, CultureInfo.InvariantCulture), 0, Math.Max(0, all.Count - 1)))
        : ([(ItemVo)list[0]!], 0);

    protected override void init()
    {
        AddTitleBar(titlePlace, "MainUI_AMULET_STR").setResType(DROP_TYPE_ENERGY_CORE, DROP_TYPE_BATTERY);
        MakeSkillCells();
    }

    protected override void initFixLb()
    {
        foreach (var (i, attribute) in attributes.Index())
            (m_attricon[i].SpriteName, m_attrdesLbs[i].Text) = (ItemUtil.getattricon(attribute), ItemUtil.getAttrOnlyStr(attribute));
    }

    protected override void registEvent()
    {
        // The handler reads m_choosedata when tapped, so it opens the amulet shown at that moment,
        // even after browsing.
        m_reformBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.AMULET_REFORM_WND, [m_choosedata]));
        m_rebuildBtn.OnClick(onClickRebuild);
        m_leftArrowBtn.OnClick(() => Browse(-1));
        m_rightArrowBtn.OnClick(() => Browse(1));
        RegisterGrowth();
    }

    protected override void initWnd() => OnChangeShowIndex();

    protected override void onDestroyed()
    {
        if (Global.isSessionOpen) UnregisterGrowth();
    }

    void MakeSkillCells()
    {
        // The clones are made before m_skillGo gets its own AmuletSkillCell. In the other order,
        // they would be copied from a node that already carries the main skill's component.
        m_secendSkills = [.. m_skillPlaces.Select(slot =>
        {
            var cell = m_skillGo.Clone(slot);
            cell.LocalPosition = default;
            return cell.Add<AmuletSkillCell>();
        })];
        m_mainskill = m_skillGo.Add<AmuletSkillCell>();
        // With index -1 and no item, the main skill's cell ignores item updates. Its level does
        // not depend on the grade.
        m_mainskill.setAmuletdata(AmuletDefance.MAXMAINSKILL, -1, null);
    }

    /// <summary>Shows the previous or the next amulet of the list, if there is one.</summary>
    void Browse(int step)
    {
        // At index 0, a step of -1 is clamped back to 0 and the method returns without a redraw.
        // Math.Max keeps the upper bound from becoming -1 for an empty list, which Math.Clamp
        // would reject with an exception.
        var index = Math.Clamp(m_curshowindex + step, 0, Math.Max(0, m_alllist.Count - 1));
        if (index == m_curshowindex) return;
        m_curshowindex = index;
        OnChangeShowIndex();
    }

    /// <summary>
    /// UpdateUI has to run before UpdateSKillList, because it selects the amulet whose skills are
    /// listed.
    /// </summary>
    void OnChangeShowIndex()
    {
        m_showattrchange = false;
        UpdateUI();
        UpdateSKillList();
        UpdateGrade();
    }

    void UpdateUI()
    {
        m_choosedata = m_alllist[m_curshowindex];
        amuletproto = amulet_proto.Instance.FindById(m_choosedata.getValueInt32(ITEM_ATTR_PROTO));
        m_nameLb.Text = AmuletManager.Instance.getAmuleteName(m_choosedata);
        (m_leftArrowBtn.Active, m_rightArrowBtn.Active) = (m_curshowindex > 0, m_curshowindex < m_alllist.Count - 1);
        if (amuletproto is null) return;
        amulettex.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(PathManager.Instance.getAmuletPath(amuletproto.picpath), null);
        if (AmuletManager.MainSkillOf(amuletproto) is { } skill) m_mainskill.SetData(skill);
        UpdateAttrCon();
        UpdateBreak();
    }

    void UpdateSKillList()
    {
        var skills = AmuletManager.SkillsOf(m_choosedata, ITEM_ATTR_MINOR_SKILLIDS);
        foreach (var (i, cell) in m_secendSkills.Index())
        {
            // There are three cells. An amulet with two skills fills cells 0 and 1 and hides cell
            // 2.
            cell.Node.Active = i < skills.Count;
            if (i >= skills.Count) continue;
            cell.setAmuletdata(AmuletDefance.MAXSECENDSKILL, i, m_choosedata);
            cell.SetData(skills[i]);
        }
    }

    void onClickRebuild()
    {
        // Level 2 is the lowest level that opens the window. At level 1 there are no level costs
        // to refund.
        if (Level <= 1) Notify("AMULET_CANNOTREBUILD_STR");
        else PopWindowManager.Instance.open(WndNameDefine.AMULET_REBUILD_WND, [m_choosedata]);
    }
}
