/*
 * Drives the window for browsing a building's guards and reading its effects, stock and level.
 * initWnd draws both sides; afterwards the upgrade button calls ShowBuilding to redraw the right
 * side, and a garrison event redraws the guards and the effect rows. Both sides read the building
 * through m_data. m_curshowindex selects the guard and is reset or clamped before InitGarrison
 * uses it as an index. m_effectGos holds the rows on the right, and its count decides each row's
 * position and the panel's height.
 */
using static Client.ModelDefine;

namespace Client;

/// <summary>Shows a building's guards on the left and its effects on the right. The building itself stays visible in the middle.</summary>
public sealed partial class BuildingInfoWnd : BaseWnd
{
    const int RowHeight = 42, Margin = 10;
    const int MaxPurposeHeight = 66, PurposeBackgroundHeight = 98;
    /// <summary>The height of the panel on the right. The panel is empty for a building without effects.</summary>
    const int MaxPanelHeight = 700, EmptyPanelHeight = 503;
    /// <summary>The distance from the panel's lower edge to the middle of the upgrade button.</summary>
    const int ButtonBottomOffset = 62;

    [Argument] BuildingVo building;
    [Node("topleft/closeBtn")] Node closeBtn;
    [Node("leftmiddle/garrison")] Node m_garrison;
    [Node("leftmiddle/heroinfo/herotex")] Node m_herotex;
    [Node("leftmiddle/heroinfo/emptynode")] Node m_emptynode;
    [Node("leftmiddle/heroinfo/leftrowSp")] Node m_leftrow;
    [Node("leftmiddle/heroinfo/rightrowSp")] Node m_rightrow;
    [Node("leftbottom/changeBtn")] Node m_changeBtn;
    [Node("leftbottom/changeBtn/iconsp")] UISprite m_changeSp;
    [Node("rightmiddle/contentnode/bgSp")] UISprite m_plate;
    [Node("rightmiddle/contentnode/infonode")] Node m_infonode;
    [Node("rightmiddle/contentnode/infonode/useLb")] UILabel m_useLb;
    [Node("rightmiddle/contentnode/infonode/usebgsp")] UISprite m_usebgSp;
    [Node("rightmiddle/contentnode/levelnode")] Node m_levelnode;
    [Node("rightmiddle/contentnode/detailnode/EffectCell")] Node m_effectcell;
    [Node("rightmiddle/contentnode/detailnode/contentview/content")] QorGridList m_grid;
    [Node("rightmiddle/contentnode/detailnode/contentview/content/pos")] Node m_rows;

    readonly List<Node> m_effectGos = [];
    /// <summary>
    /// Evaluated at each access, so a handler that runs after an event asks Current again instead
    /// of using a BuildingVo kept from the opening.
    /// </summary>
    BuildingVo m_data => building.Current;
    RotateModel m_model = null!;
    QorPlayAnimtion m_playAnim = null!;
    int m_curshowindex;
    bool isClosing;

    public override void setData(object?[]? list)
    {
        base.setData(list);
        // Paired with the removal in onDestroyed. Both calls must name the same show type, or the
        // setting outlives the window.
        UICenterManager.Instance.AddMainUIShowType(MainUIDefine.MainUIShowType.WITHOUT_TOUCHAREA);
    }

    protected override void init()
    {
        m_closeBtn = closeBtn;
        m_playAnim = Node.GetOrAdd<QorPlayAnimtion>();
        m_model = m_herotex.GetOrAdd<RotateModel>();
        m_model.p_needInitAction = false;
        m_grid.init();
    }

    protected override void registEvent()
    {
        m_changeBtn.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.BUILDING_GARRISON_WND, [m_data]));
        m_leftrow.OnClick(() => BrowseGuards(-1));
        m_rightrow.OnClick(() => BrowseGuards(1));
        Subscribe(Event.BUILDING_GARRISON_SUC, OnGarrisonSuc);
    }

    protected override void initWnd()
    {
        m_playAnim.Play("BuildingInfoWnd_jin");
        m_curshowindex = 0;
        // Hides the button for changing the guards if the building cannot have any.
        m_changeBtn.Active = m_data.GetMaxGarrisonNum() > 0 || m_data.p_garrison.Count > 0;
        InitGarrison();
        ShowBuilding();
        // Follow draws only the button and keeps ShowBuilding for later changes, which is why
        // ShowBuilding is also called directly before it.
        m_levelnode.GetOrAdd<BuildingUpgradeButton>().Follow(m_data, ShowBuilding);
    }

    void ShowBuilding()
    {
        InitBuildingInfo();
        InitBuildingDetailInfo();
    }

    public override void CloseWnd(bool formclickcloseBtn)
    {
        // A second request during the closing animation is dropped, so the animation is not
        // restarted and the base class closes the window once.
        if (isClosing) return;
        isClosing = true;
        // The real closing waits in the callback. Calling the base method directly would cut the
        // animation off.
        m_playAnim.Play("BuildingInfoWnd_chu", () => base.CloseWnd(formclickcloseBtn));
    }

    protected override void onDestroyed()
    {
        Global.uiCenterMgr?.RemoveMainUIShowType(MainUIDefine.MainUIShowType.WITHOUT_TOUCHAREA);
        Global.buildingCityMgr?.SetFocusChoosingBuildingBack();
    }

    void InitBuildingInfo()
    {
        Write(m_infonode, "titleicon/nameLb", Text(m_data.p_protodata.namekey));
        Write(m_infonode, "titleicon/levelLb", m_data.p_level.ToString(CultureInfo.InvariantCulture));
        m_useLb.Text = Text(m_data.p_protodata.usekey);
        // The height is read after the text is set because it depends on the text. A label 80 high
        // is cut to 66 and its background set to 98; one of 66 or less keeps its layout.
        if (m_useLb.Height <= MaxPurposeHeight) return;
        m_useLb.Overflow = Overflow.Clamp;
        m_useLb.Height = MaxPurposeHeight;
        m_usebgSp.Height = PurposeBackgroundHeight;
    }

    void InitBuildingDetailInfo()
    {
        // The old rows must be destroyed and the list emptied before AddRow runs, because AddRow
        // derives the position from the list's count.
        m_effectGos.ForEach(row => row.Destroy());
        m_effectGos.Clear();
        // Prepend comes after the filter, so the efficiency row is first and appears even if
        // p_effectsDict has no such key.
        foreach (var effect in m_data.p_effectsDict.Keys.Where(GetIsNeedShow).Prepend((int)BuildingDefine.BuildingEffectType.EFFICIENCY))
            AddRow().Add<BuildingInfoAttrCell>().SetData(new BuildingInfoAttrCellData(m_data, effect));
        // The pattern fails for null and for an empty list. With several stocks, only the first
        // gets a row.
        if (m_data.p_stocks is [var stock, ..])
        {
            var row = AddRow();
            Write(row, "attrstrLb", Text($"BUINDLING_OUTPOST_STR_{m_data.p_type}"));
            Write(row, "arrtLb", WhiteText($"{stock.count}"));
        }
        // The scroll area covers all rows plus the margin: 5 rows need 5 * 42 + 10 = 220.
        m_grid.setContainerSize((int)m_grid.ViewWidth, m_effectGos.Count * RowHeight + Margin);
        // Makes the panel only as high as the number of effects requires, so that more of the town is visible.
        m_plate.Height = Math.Min(MaxPanelHeight, EmptyPanelHeight + m_effectGos.Count * RowHeight);
        // Depends on the height set just before. With 4 rows the plate is 503 + 4 * 42 = 671 high,
        // so the level node goes 671 - 62 = 609 below the plate's position. From 5 rows on, the
        // height stays at 700 and the offset at 638.
        m_levelnode.LocalPosition = m_plate.Node.LocalPosition - new Vector3(0, m_plate.Height - ButtonBottomOffset, 0);
    }

    /// <summary>
    /// Clones the template cell and places it by the number of rows already present: the first at
    /// 0, the third at -84. The row must join the list only after that, or each would start one row
    /// too low.
    /// </summary>
    Node AddRow()
    {
        var row = m_effectcell.Clone(m_rows);
        (row.Active, row.LocalPosition) = (true, new(0, -m_effectGos.Count * RowHeight, 0));
        m_effectGos.Add(row);
        return row;
    }

    void InitGarrison()
    {
        var guards = m_data.p_garrison;
        // The count is tested first because index 0 is out of range for an empty garrison. A null
        // hero leads to the empty display below.
        var hero = guards.Count > 0 ? HeroListManager.Instance.getHeroDataById(guards[m_curshowindex]) : null;
        m_changeSp.SpriteName = guards.Count > 0 ? "icon_genghuan" : "icon_tianjia";
        (m_emptynode.Active, m_garrison.Active) = (hero is null, hero is not null);
        (m_leftrow.Active, m_rightrow.Active) = (m_curshowindex > 0, m_curshowindex + 1 < guards.Count);
        if (hero is null)
        {
            m_model.setDataWithRateType(0, ModelShowRateType.NORMAL, null);
            return;
        }
        m_model.setData(hero, null);
        Write(m_garrison, "efficiency/addLb", GameUtils.getPercentNumShow(HeroUtil.GetHeroGarrisonEffective(hero)));
        Write(m_garrison, "durable/addLb", GameUtils.getPercentNumShow(HeroUtil.GetHeroGarrisonDurable(hero)));
    }

    void BrowseGuards(int step)
    {
        // The inner Max keeps the upper bound at 0 for an empty garrison; Math.Clamp throws if the
        // maximum is below the minimum. At index 2 of 3 guards, a step of 1 gives 2 again and
        // nothing is redrawn.
        var next = Math.Clamp(m_curshowindex + step, 0, Math.Max(0, m_data.p_garrison.Count - 1));
        if (next == m_curshowindex) return;
        m_curshowindex = next;
        InitGarrison();
    }

    void OnGarrisonSuc(int id)
    {
        if (id != m_data.p_id) return;
        // The garrison may have shrunk. If index 2 was shown and one guard remains, the index
        // becomes 0 before InitGarrison reads the list.
        m_curshowindex = Math.Clamp(m_curshowindex, 0, Math.Max(0, m_data.p_garrison.Count - 1));
        InitGarrison();
        InitBuildingDetailInfo();
    }

    static void Write(Node parent, string path, string text) => parent.Child(path).Get<UILabel>()!.Text = text;
}
