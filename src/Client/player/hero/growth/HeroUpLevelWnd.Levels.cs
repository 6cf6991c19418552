namespace Client;

public sealed partial class HeroUpLevelWnd
{
    /// <summary>The row in quest_goto_proto that leads to the upgrade of the Training Yard.</summary>
    const int TrainingYardGotoId = 10_200_103;
    const int None = -1;

    [Node("rightNode/LevelUpNode/UpNeedNode/levelup")] Node levelupNode;
    [Node("rightNode/LevelUpNode/UpNeedNode/levelup/icon")] UISprite essenceSp;
    [Node("rightNode/LevelUpNode/UpNeedNode/levelup/Label")] PriceLabel essenceLb;
    [Node("rightNode/LevelUpNode/UpNeedNode/levelup/buildlevelLb")] UILabel buildlevelLb;
    [Node("rightNode/LevelUpNode/UpNeedNode/levelup/maxLb")] UILabel maxLb;
    [Node("rightNode/LevelUpNode/UpNeedNode/levelup/capLb")] UILabel capLb;
    [Node("rightNode/LevelUpNode/UpNeedNode/levelup/yardBtn")] Node yardBtn;
    [Node("rightNode/LevelUpNode/UpNeedNode/break")] Node breakNode;
    [Node("rightNode/LevelUpNode/UpNeedNode/break/{0..2}")] Node[] breakSlots;
    [Node("rightNode/LevelUpNode/UpNeedNode/break/{0..2}/Sprite")] UISprite[] breakIcons;
    [Node("rightNode/LevelUpNode/UpNeedNode/break/{0..2}/Label")] PriceLabel[] breakLbs;
    [Node("rightNode/LevelUpNode/UpNeedNode/Maxbreak")] Node maxbreakNode;
    [Node("rightNode/LevelUpNode/UpNeedNode/Maxbreak/Label")] UILabel maxbreakLb;

    /// <summary>The items that the hero's next breakthrough costs. Each element consists of an item's ID and the amount.</summary>
    int[][] materials = [];
    readonly ClickPause breakThroughPause = new();
    int m_buildmaxlevel;
    /// <summary>Whether training is blocked after a breakthrough, until the player is offered the new specialities.</summary>
    bool m_lockspecial;
    int[] m_skillids = [];
    /// <summary>The hero that the new specialities are for. The player may have switched to another hero before they are offered.</summary>
    long m_specialityHero;

    /// <summary>
    /// While the player holds the button, this is the hero's level at the time of the last request. It prevents a second request for the same level.
    /// None if the button is not held.
    /// </summary>
    int lastRequestLevel = None;

    void UpdateBreak()
    {
        (levelupNode.Active, breakNode.Active) = (levels.CanLevelUp, levels.CanBreakThrough);
        var isGrown = maxbreakNode.Active = !levels.CanLevelUp && !levels.CanBreakThrough;
        clickBtn.Active = !isGrown;
        if (levels.CanLevelUp) UpdateLevelUp();
        else if (levels.CanBreakThrough) ShowBreakThrough();
        if (!isGrown) return;
        maxbreakLb.Text = Text("FOSTER_MAXLEVEL_STR");
        ShowPreviews(null);
    }

    void UpdateLevelUp()
    {
        clickLb.Text = Text("FOSTER_LEVELUP_STR");
        essenceSp.SpriteName = ItemUtil.getSmallIconPath(ResourceTypeDefine.ESSENCE);
        essenceLb.Show(ResourceTypeDefine.ESSENCE, levels.Missing);
        UpdateMaxBuild();
        ShowPreviews(GrowthPreview.AfterLevels(m_data!, 1));
    }

    void UpdateMaxBuild()
    {
        m_buildmaxlevel = HeroLevels.TrainingCap;
        var yard = BuildingManager.Instance.GetCanUseBuilding((int)BuildingDefine.BuildingType.TRAINING)?.p_level ?? 0;
        var canRise = levels.Level < m_buildmaxlevel;
        buildlevelLb.Text = Text("TREATBUILDMAX_STR", yard);
        maxLb.Text = Text("TREATCANBUILD_STR") + "[F5EFFFFF]" + NumberTexts.Of(m_buildmaxlevel);
        capLb.Text = Text("TRAIN_CAP_STR", yard, m_buildmaxlevel);
        foreach (var part in (Component[])[buildlevelLb, maxLb, essenceSp, essenceLb]) part.Node.Active = canRise;
        capLb.Node.Active = yardBtn.Active = !canRise;
    }

    void ShowBreakThrough()
    {
        clickLb.Text = Text("FOSTER_BREAKUP_STR");
        var row = HeroUtil.Row(m_data!)!;
        ShowPreviews(levels.BreakThroughs + 1 < levels.MaxBreakThroughs ? GrowthPreview.AfterBreakThrough(m_data!, row.break_add) : null);
        materials = [.. (row.break_prop.ElementAtOrDefault(levels.BreakThroughs)?.list ?? []).Chunk(2).Where(pair => pair.Length == 2).Take(breakSlots.Length)];
        for (var i = 0; i < breakSlots.Length; i++)
        {
            breakSlots[i].Active = i < materials.Length;
            if (i >= materials.Length) continue;
            var (item, needed) = (materials[i][0], materials[i][1]);
            breakIcons[i].SpriteName = ItemUtil.getIconPath(item);
            breakLbs[i].ShowNeeded(item, needed);
        }
    }

    void onClickTips(int index)
    {
        if (index < materials.Length) TipsManager.Instance.ShowItemTip(breakSlots[index], materials[index][0]);
    }

    void TrainOrBreakThrough()
    {
        if (breakNode.Active && breakThroughPause.IsRunning) return;
        if (breakNode.Active) HeroUpManager.Instance.send_break_c2s(HeroId);
        else if (!levels.CanLevelUp) return;
        else if (levels.Level >= m_buildmaxlevel) NotifyError("TRAIN_MAXBUILD_STR");
        else if (!m_lockspecial) HeroUpManager.Instance.send_levelup_c2s(HeroId);
    }

    /// <summary>
    /// Plays the animation for a breakthrough, which has raised the hero's maximum level. After that, the player can choose a speciality (a special
    /// skill of the hero) to improve.
    /// </summary>
    public void BreakSuc(kvobject[] change_attrs, int[] to_levelup_skillids, long heroid)
    {
        if (m_data is null) return;
        LoadingManager.Instance.ShowLoading(LoadingType.WIAIACTION);
        m_lockspecial = true;
        (m_specialityHero, m_skillids) = (heroid, to_levelup_skillids);
        UpdateUI();
        var level = levels.Level;
        PlayLevelUpEffect(() =>
        {
            LoadingManager.Instance.HideLoading(LoadingType.WIAIACTION);
            UpdateBreak();
            if (HeroUtil.GetHeroIsBreakFull(m_data) && m_rotateModel.p_rolemodel is { IsLoadingModel: false } model) model.SetBreakFull(true);
            ShowSuccess(OpenBreakType.OpenBreakSuc, change_attrs);
            // Heroes with lower levels than the others gain levels for free, up to their limit. A breakthrough raises this limit.
            if (HeroLevels.Of(m_data).Level is var now && now > level) Notify("FOSTER_CAUGHT_UP_STR", nameLb.Text, now);
        });
    }

    void ShowSuccess(OpenBreakType type, kvobject[] change_attrs)
    {
        setNormalColor();
        if (!PopWindowManager.Instance.OpenWithCloseCallBack(WndNameDefine.HEROUPSUC_WND, _ => OpenChoseSpecial(), [m_specialityHero, type, change_attrs]))
            OpenChoseSpecial();
    }

    /// <summary>Opens the window for choosing a speciality, or shows the rewards if there is nothing to choose.</summary>
    void OpenChoseSpecial()
    {
        m_lockspecial = false;
        if (m_skillids.Length == 0 || IsDestroyed) OpenReward();
        else PopWindowManager.Instance.OpenWithCloseCallBack(WndNameDefine.CHOSESPECIAL_WND, _ => OpenReward(), [m_specialityHero, m_skillids]);
    }

    // Continues training while the button is held

    void EnableHeldTraining()
    {
        var button = clickBtn.GetOrAdd<QorLongPressButton>();
        button.p_startAction = (_, _) => lastRequestLevel = None;
        button.p_pressAction = (_, isHeld) =>
        {
            if (isHeld) ContinueTraining();
        };
    }

    /// <summary>
    /// Requests the next level if the player can pay for it. Does nothing at the hero's maximum level: raising this maximum (a breakthrough) needs a
    /// separate tap.
    /// </summary>
    void ContinueTraining()
    {
        if (m_data is null || m_opentype != OpenHeroUpType.BREAK) return;
        // While the experience bar is still filling up, "levels" contains the price of the previous level. The current price is therefore calculated
        // here.
        var now = HeroLevels.Of(m_data);
        if (!now.CanLevelUp || now.Level >= m_buildmaxlevel || now.Level == lastRequestLevel || ItemUtil.getItemNum(ResourceTypeDefine.ESSENCE) < now.Missing)
            return;
        lastRequestLevel = now.Level;
        RunIfAtHome(TrainOrBreakThrough);
    }

    /// <summary>
    /// Stops the training that runs while the button is held. If it was running, returns true, and the caller must ignore the click that follows when
    /// the player releases the button.
    /// </summary>
    bool StopHeldTraining()
    {
        var wasHeld = lastRequestLevel != None;
        lastRequestLevel = None;
        return wasHeld;
    }
}
