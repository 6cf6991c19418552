/*
 * Previews a building's next level and sends the request to upgrade it. initWnd fills in the
 * costs, the time and the gains, and hands ShowCondition and ShowRecipes to RefreshOnChange. Both
 * upgrade buttons lead to Upgrade, where DoCheckCondtion tests the main base level and the
 * resources before anything is sent. The immediate upgrade goes through AskToSkipTime as well.
 * While the main base level is too low, a click on the condition leads to the main base.
 */
namespace Client;

public sealed partial class BuildingLevelUpInfoWnd() : BuildingCostWnd("BUILDING_UPGRADE_TITLE_STR")
{
    const float RowHeight = 45, Margin = 10;

    readonly List<Node> rows = [];
    BuildingVo m_data => building.Current;

    [Argument] BuildingVo building;
    [Node("shownode/buildinginfo/leftinfo/conditionnode/conditionLb")] UILabel m_conditionLb;
    [Node("shownode/buildinginfo/leftinfo/conditionnode/bgsp")] Node m_conditionBg;
    [Node("shownode/buildinginfo/leftinfo/conditionnode/tipSp")] Node m_conditiontip;
    [Node("shownode/resnode/res5")] Node m_recipes;
    [Node("shownode/buildinginfo/rightinfo/levelUpBtn")] Node m_levelUpBtn;
    [Node("shownode/buildinginfo/rightinfo/immelevelUpBtn")] Node m_immelevelUpBtn;
    [Node("shownode/buildinginfo/rightinfo/changenode/changecell")] Node m_changecell;
    [Node("shownode/buildinginfo/rightinfo/changenode/contentview/content")] QorGridList m_grid;
    [Node("shownode/buildinginfo/rightinfo/changenode/contentview/content/startpos")] Node m_startpos;

    protected override void init() => m_grid.init();

    protected override void registEvent()
    {
        base.registEvent();
        m_levelUpBtn.OnClick(() => Upgrade(0));
        m_immelevelUpBtn.OnClick(() => Upgrade(1));
        m_conditionBg.OnClick(GoToMainBase);
    }

    protected override void initWnd()
    {
        var (type, level) = (m_data.p_type, m_data.p_level);
        ShowPicture(m_data.p_protodata, type, level);
        RefreshOnChange(ShowCondition);
        RefreshOnChange(ShowRecipes);
        Write(Left, "levelnode/curlevelLb", Text("COMMON_BIG_LEVEL_STR", level));
        // Written even at the maximum level, where ShowCondition hides this label and the arrow.
        Write(Left, "levelnode/nextlevelLb", Text("COMMON_BIG_LEVEL_STR", level + 1));
        ShowCost(BuildingManager.Instance.GetBuildingLevelUpCostRes(type, level));
        ShowTime(m_levelUpBtn, m_immelevelUpBtn, m_data.GetUpGradeTotalTime());
        ShowChanges();
        // Without the immediate upgrade, the remaining button moves to X = 0 and keeps its Y and
        // Z.
        if (!m_data.GetCanImmeLevelUp())
        {
            m_immelevelUpBtn.Active = false;
            m_levelUpBtn.LocalPosition = m_levelUpBtn.LocalPosition with { X = 0 };
        }
    }

    protected override object? Subject => m_data.p_type;

    /// <summary>Shows how many recipes the player has. Only the Snack Bar uses recipes for its upgrades.</summary>
    void ShowRecipes()
    {
        m_recipes.Active = m_data.p_type == (int)BuildingDefine.BuildingType.SNACKBAR;
        m_recipes.Child("ressp").GetOrAdd<BaseResTips>().setProtoId(ResourceTypeDefine.ITEM_SNACKUP, 0, true);
        Write(m_recipes, "resLb", NumberTexts.Of(ItemUtil.getItemNum(ResourceTypeDefine.ITEM_SNACKUP)));
    }

    void ShowCondition()
    {
        // Covers only the main base level. Missing resources do not change the colours here;
        // DoCheckCondtion reports them after a click.
        var isMet = m_data.GetCanLevelUpWithMainBaseLevel();
        // The main base cannot depend on its own level, so it has a text for each level, while
        // other buildings insert the required main base level into a common text.
        m_conditionLb.Text = m_data.p_type == (int)BuildingDefine.BuildingType.MAIN_BASE
            ? Text($"BUILDING_MAIN_BASE_CONDITION_LEVEL_{m_data.p_level}")
            : Text("BUILDING_MAIN_BASE_CONDITION_WITH_LEVEL", m_data.GetUpGradeNeedMainBaseLevel());
        Left.Child("levelnode/arrowSp").Active = Left.Child("levelnode/nextlevelLb").Active = !m_data.GetIsArriveMaxLevel();
        // Must come after the general text, which it replaces at the maximum level.
        if (m_data.GetIsArriveMaxLevel()) m_conditionLb.Text = Text("BUILDING_MAX_LEVEL_STR");
        m_conditionLb.Color = isMet ? ColorDefine.NORMALORANGE : ColorDefine.UnFinishConditionColor;
        m_conditiontip.Active = !isMet;
        // Changes only the colour. A click still reaches Upgrade, which tells the player what is
        // missing.
        foreach (var button in (Node[])[m_levelUpBtn, m_immelevelUpBtn]) UIUtils.SetEnabledColor(button.Get<UISprite>()!, isMet);
        // The condition takes clicks only while it is unmet, in step with the check in
        // GoToMainBase.
        m_conditionBg.Get<HitBox>()?.Enabled = !isMet;
    }

    void ShowChanges()
    {
        // The list must be empty before the loop, because its count gives the next row's position:
        // 0, -45, -90.
        rows.ForEach(row => row.Destroy());
        rows.Clear();
        foreach (var (effect, gain) in BuildingManager.GetBuildingLevelUpChangeEffects(m_data.p_type, m_data.p_level))
        {
            var row = m_changecell.Clone(m_startpos);
            (row.Active, row.LocalPosition) = (true, new(0, -rows.Count * RowHeight, 0));
            var now = m_data.getEffectValue(effect);
            Write(row, "attrstrLb", Text(building_effect_proto.Instance.FindById(effect)?.name ?? ""));
            Write(row, "nowLb", NumberTexts.Of(now));
            // The gain is an increase, not the new total: a value of 20 with a gain of 5 shows 20
            // and 25.
            Write(row, "nextLb", NumberTexts.Of(now + gain));
            rows.Add(row);
        }
        // Three rows give 10 + 45 * 3 = 145.
        m_grid.setContainerSize((int)m_grid.ViewWidth, (int)(Margin + RowHeight * rows.Count));
    }

    /// <summary>
    /// The value goes into the request unchanged: 0 starts a timed upgrade, 1 an immediate one.
    /// </summary>
    void Upgrade(byte immediately)
    {
        if (!DoCheckCondtion()) return;
        // Go is passed on as a callback, so this branch sends nothing by itself.
        if (immediately == 1) AskToSkipTime(m_data.GetUpGradeTotalTime(), Go);
        else Go();

        // Reads m_data when it runs, so after a dialog the id comes from Current at that moment.
        void Go() => BuildingManager.Instance.send_building_upgrade_c2s(m_data.p_id, immediately);
    }

    bool DoCheckCondtion()
    {
        // Both results are needed. If both fail, the message names the main base, but the
        // condition and the missing resources are both made to flash.
        var (hasBase, hasAll) = (m_data.GetCanLevelUpWithMainBaseLevel(), m_data.GetCanLevelUpWithResCondition());
        if (hasBase && hasAll) return true;
        NotifyError(hasBase ? "BUILDING_UPGRADE_RES_UNENOUGH_TIP" : "BUILDING_MAINBASE_UNENOUGH_TIP");
        if (!hasBase) UIUtils.setUILableUnConditionFlash(m_conditionLb);
        FlashMissingResources();
        return false;
    }

    void GoToMainBase()
    {
        // Keeps the windows open when the condition is already met, since there is no reason to
        // visit the main base.
        if (m_data.GetCanLevelUpWithMainBaseLevel()) return;
        PopWindowManager.Instance.hideAll();
        BuildingCityManager.Instance.SetFocusToMainBase(true);
    }
}
