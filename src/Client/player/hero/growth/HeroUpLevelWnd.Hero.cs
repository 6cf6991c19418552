namespace Client;

// Shows the hero's name, attributes, experience and specialities, and animates their changes.
public sealed partial class HeroUpLevelWnd
{
    const int RollFrames = 20, GainsY = 175;
    const int LevelUpEffect = GameValueDefine.EFFECT_ID_LEVELUP_SUC;

    [Node("rightNode/content/RoleInfo/nameLb")] UILabel nameLb;
    [Node("rightNode/content/RoleInfo/combat/combatLb")] UILabel combatLb;
    [Node("rightNode/content/RoleInfo/combat/combatdesLb")] UILabel combatdesLb;
    [Node("rightNode/content/RoleInfo/wakeNode/{0..3}")] UISprite[] wakeMarks;
    [Node("rightNode/content/RoleInfo/LevelNode/BreakNode/{0..5}")] UISprite[] breakMarks;
    [Node("rightNode/content/RoleInfo/LevelNode/LevelLb")] UILabel levelLb;
    [Node("rightNode/content/RoleInfo/LevelNode/ExpBgBtn")] UIProgressBar expBar;
    [Node("rightNode/content/RoleInfo/LevelNode/ExpBgBtn/ExpLb")] UILabel expLb;
    [Node("rightNode/content/RoleInfo/LevelNode/ExpBgBtn/ExpBareffectFg")] UISprite expThumb;
    [Node("rightNode/content/RoleInfo/AttrList/{0..2}/attrname")] UILabel[] attrNames;
    [Node("rightNode/content/RoleInfo/AttrList/{0..2}/attrvalue")] UILabel[] attrValues;
    [Node("rightNode/content/RoleInfo/AttrList/{0..2}/addvalue")] UILabel[] addValues;
    [Node("rightNode/content/RoleInfo/AttrList/{0..2}/Sprite")] Node[] arrows;
    [Node("rightNode/content/RoleInfo/SpecialNode/cell{0..3}")] Node[] specialPlaces;

    /// <summary>The strength and attributes that the window currently shows. When they change, the numbers count up from these values.</summary>
    long[] shown = [];
    List<ChangedAttrs> gains = [];
    bool hasExplainedSharedTraining;
    /// <summary>The position of the current values next to a preview.</summary>
    Vector3 valuePosition;
    readonly BaseSpecialCell[] specialCells = new BaseSpecialCell[Specialities];
    ExpChangebarTween m_expTween = null!;

    void setNormalColor()
    {
        combatLb.Color = ColorDefine.UnFinishConditionFlashColor;
        foreach (var label in attrValues) label.Color = ColorDefine.NORMALWHITE;
    }

    /// <param name="values">The values after the next level or breakthrough. If null, the current values move to the position of the preview.</param>
    void ShowPreviews(long[]? values)
    {
        for (var i = 0; i < addValues.Length; i++)
        {
            arrows[i].Active = addValues[i].Node.Active = values is not null;
            attrValues[i].Node.LocalPosition = values is null ? addValues[i].Node.LocalPosition : valuePosition;
            if (values is not null) addValues[i].Text = NumberTexts.Of(values[i]);
        }
    }

    void ShowHero(BaseData hero)
    {
        HeroUtil.setHeroName(nameLb, hero);
        UIUtils.setStarlabelColor(nameLb, HeroUtil.Row(hero)?.star ?? 0);
        ShowForce();
        var values = GrowthPreview.Now(hero);
        shown = [hero.getValueInt64(ATTR_FIGHTFORCE), .. values];
        for (var i = 0; i < attrValues.Length; i++) attrValues[i].Text = NumberTexts.Of(values[i]);
        HeroUtil.ShowAwakenings(wakeMarks, levels.Awakenings);
        HeroUtil.ShowBreakThroughs(breakMarks, levels.BreakThroughs);
    }

    void ShowForce() => combatLb.Text = NumberTexts.Of(m_data!.getValueInt64(ATTR_FIGHTFORCE));

    /// <summary>Shows the hero's specialities. Those that the hero has not learned yet are shown without a level.</summary>
    public void updatespecialSkill()
    {
        if (m_data is null || HeroUtil.Row(m_data) is not { } row) return;
        for (var i = 0; i < specialCells.Length; i++)
        {
            var has = i < row.specialids.Count;
            specialCells[i].Node.Active = has;
            if (!has)
            {
                specialCells[i].setHerodata(null);
                continue;
            }
            var id = row.specialids[i];
            specialCells[i].setHerodata(m_data);
            if ((SkillManager.Instance.GetSkillByHeroId(HeroId, id) ?? SkillManager.Instance.createSkillData(id, 0, null)) is { } speciality)
                specialCells[i].SetData(speciality);
        }
    }

    void initexp()
    {
        expLb.Text = levels.ExpText;
        expBar.Value = levels.LevelProgress;
        levelLb.Text = Text("COMMON_LEVEL_DIAN_NUMMMAX_LB", levels.Level, levels.MaxLevel);
    }

    void ShowExp(float filled) => expLb.Text = Text("COMMON_FENHAO_STR", (int)(levels.MaxExp * filled), levels.MaxExp);

    void expchange(int key, object? old, object? now, object?[] args)
    {
        var value = Convert.ToInt32(now, CultureInfo.InvariantCulture);
        // When the hero gains a level, the experience is reset to 0. Ignores this change, because levelchaneg already animates the new level.
        if (value == 0 || levels.MaxExp == 0) return;
        m_expTween.PlayForwad(expBar.Value, value / (float)levels.MaxExp, 0, 1, () =>
        {
            ShowGains();
            levels = HeroLevels.Of(m_data!);
            if (m_opentype == OpenHeroUpType.BREAK) UpdateBreak();
            initexp();
        }, (filled, _) => ShowExp(filled));
    }

    void levelchaneg(int key, object? old, object? now, object?[] args)
    {
        if (Convert.ToInt32(now, CultureInfo.InvariantCulture) <= levels.Level) return;
        m_expTween.PlayFinishi();
        var start = levels.LevelProgress;
        UILabel[] labels = [combatLb, .. attrValues];
        var before = shown;
        levels = levels with { Level = m_data!.getValueInt32(ATTR_LEVEL) };
        // In the window for levels and breakthroughs, the hero's level-up effect starts immediately and does not wait for the experience bar.
        if (m_opentype == OpenHeroUpType.BREAK) PlayLevelUpEffect(null);
        m_expTween.PlayForwad(start, 0, 1, 1, () =>
        {
            ShowGains();
            if (m_opentype != OpenHeroUpType.BREAK) return;
            UpdateUI();
            if (breakNode.Active) breakThroughPause.Start();
            RollNumbers(labels, before);
        }, (filled, _) => ShowExp(filled));
        if (HeroUtil.Row(m_data!) is { } row && model_sound_config.Instance.FindById(row.resId) is { } sounds) m_rotateModel.playRoleSound(sounds.levelup);
    }

    /// <summary>Shows how the hero's attributes have changed, once the experience bar has stopped.</summary>
    void AwaitGains()
    {
        gains = HeroListManager.Instance.getLastChangedAttr(HeroId) ?? [];
        if (!m_expTween.IsPlaying) ShowGains();
    }

    void ShowGains()
    {
        // Removes the texts about earlier levels. If the player trains quickly, many texts are still waiting to be shown, and the latest ones would
        // appear much too late.
        if (gains is [_, ..]) FlyWordManager.Instance.destoryAllattrFly();
        foreach (var gain in gains) FlyWordManager.Instance.showAttrTips(gain.key, gain.changeValue, 0, GainsY, FlyAttr.ATTR_TYPE.ATTR_KEY);
        gains = [];
    }

    /// <summary>Training one hero can also raise the level of another. Explains this the first time it happens.</summary>
    void ExplainSharedTraining(long hero)
    {
        if (hasExplainedSharedTraining || HeroListManager.Instance.getLastChangedAttr(hero)?.Exists(static change => change is { key: ATTR_FIGHTFORCE, changeValue: > 0 }) != true)
            return;
        hasExplainedSharedTraining = true;
        Notify("FOSTER_OTHERS_STR");
    }

    /// <summary>Animates the hero's strength and attributes: the numbers count up from the previous values to the new ones.</summary>
    void RollNumbers(UILabel[] labels, long[] before)
    {
        // Stops the numbers that are still counting up, since the hero may gain another level before they have finished.
        StopRolling();
        long[] values = [m_data!.getValueInt64(ATTR_FIGHTFORCE), .. GrowthPreview.Now(m_data)];
        rollingNumbers = [.. labels.Select((label, i) => StartCoroutine(UIUtils.LevelUp(label, label.Color, before[i], values[i], RollFrames)))];
    }

    void StopRolling()
    {
        foreach (var number in rollingNumbers) StopRoutine(number);
    }

    void PlayWinAnimation()
    {
        var rest = m_rotateModel.IsInAction(ActionNameDefine.ACTION_DISPLAY_IDLE) ? ActionNameDefine.ACTION_DISPLAY_IDLE : ActionNameDefine.ACTION_IDLE;
        m_rotateModel.playAction(ActionNameDefine.ACTION_WIN, true, _ => m_rotateModel.playAction(rest, true, null));
    }

    /// <param name="endAction">Called after the effect, or immediately if no model is loaded.</param>
    void PlayLevelUpEffect(Action? endAction)
    {
        if (m_rotateModel.p_rolemodel is not { IsLoadingModel: false } model)
        {
            LoadingManager.Instance.HideLoading(LoadingType.WIAIACTION);
            endAction?.Invoke();
            return;
        }
        SoundManager.Instance.playUIEffectSound("ui_lvup.mp3");
        EffectManager.Instance.createEffectByModel(LevelUpEffect, model, Vector3.Zero)?.play();
        PlayWinAnimation();
        if (endAction is not null) CallLaterEvenIfInactive(1, endAction);
    }
}
