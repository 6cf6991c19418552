namespace Client;

// The part of the window that shows the selected hero: the health, the wounds, and an effect after each treatment.
public sealed partial class TreatWnd
{
    const float SuccessTime = 1;

    [Node("ContentNode/roletexture")] Node m_roletexture;
    [Node("ContentNode/hpform/hpbgsp")] UIProgressBar m_hpbar;
    [Node("ContentNode/hpform/hpbgsp/hpsp")] UISprite m_hpSp;
    [Node("ContentNode/hpform/hppercentLb")] UILabel m_hppercentLb;
    [Node("ContentNode/EffectPos")] Node m_effectPos;
    [Node("ContentNode/EffectNode/bg")] Node m_effectNode;
    [Node("ContentNode/EffectNode/bg/{0..3}")] UISprite[] m_effectSps;
    [Node("ContentNode/EffectNode/bg/{0..3}/Label")] UILabel[] m_effectLbs;
    [Node("ContentNode/EffectNode/bg/AddNode")] Node m_addNode;

    RotateModel m_rotateModel = null!;
    RecordSubscriptions recordSubscriptions = null!;
    BaseData? m_ChooseData;
    long modelheroid;
    /// <summary>Set while the healing effect is playing.</summary>
    BaseData? healedHero;

    bool IsChosen(long hero) => m_ChooseData?.getValueInt64(ATTR_ID) == hero;

    void MakeHero()
    {
        m_rotateModel = m_roletexture.GetOrAdd<RotateModel>();
        m_rotateModel.p_needInitAction = false;
        recordSubscriptions = ListenToRecord((ATTR_HP, (_, _, _, _) => UpdateWnd()), (ATTR_SELF_ABNORMALS, (_, _, _, _) => UpdateWnd()));
    }

    void OnClickHero(BaseData hero)
    {
        m_ChooseData = hero;
        recordSubscriptions.SwitchTo(hero);
        setMode(hero);
        UpdateWnd();
        updateGrid(hero);
        onTriggerComplete();
    }

    void setMode(BaseData hero)
    {
        var id = hero.getValueInt64(ATTR_ID);
        if (id == modelheroid) return;
        modelheroid = id;
        m_rotateModel.setData(hero, null);
        m_roletexture.Active = true;
    }

    void UpdateWnd()
    {
        if (m_ChooseData is not { } hero) return;
        var (now, max) = (hero.getCurHp(), hero.getValueInt64(ATTR_HPMAX));
        UIUtils.SetHeroHpPercentShow(now, max, m_hpSp, m_hpbar, null);
        m_hppercentLb.Text = Text("COMMON_FENHAO_STR", now, max);
        ShowWounds(TreatManager.WoundsOf(hero));
        UpdateTreatForm(hero);
    }

    void ShowWounds(List<Pair<byte>> wounds)
    {
        m_effectNode.Active = wounds.Count > 0;
        m_addNode.Active = wounds.Count > m_effectSps.Length;
        for (var i = 0; i < m_effectSps.Length; i++)
        {
            m_effectSps[i].Node.Active = i < wounds.Count;
            if (i >= wounds.Count) continue;
            m_effectSps[i].SpriteName = Infirmary.getUnusualSkill(wounds[i].first, wounds[i].second)?.m_skill_icon ?? "";
            m_effectLbs[i].Text = wounds[i].second.ToString(CultureInfo.InvariantCulture);
        }
    }

    void OnclickEffectTips() => TipsManager.Instance.DirectOpenUnusualStateTips(AilmentRow.Of(m_ChooseData), m_effectPos.Position, 0, 0);

    void PlayerSucEffect()
    {
        EndSuccess();
        SoundManager.Instance.playUIEffectSound("heal.mp3");
        if (m_rotateModel.p_rolemodel is { p_ModelNode: not null } model)
            EffectManager.Instance.createEffectByModel(GameValueDefine.EFFECT_ID_TREAT_SUC, model, Vector3.Zero)?.play(null, 1, 1, true);
        healedHero = m_ChooseData;
        DelayCall(SuccessTime, () =>
        {
            // Ignores taps for a moment. The next hero appears now, while the player may still be tapping to treat the previous one.
            if (healedHero is not null) DoubleTapGuard.OnVanished();
            EndSuccess();
        });
    }

    void EndSuccess()
    {
        if (healedHero is null) return;
        healedHero = null;
        RemoveTreated();
    }

    /// <summary>
    /// Removes from the list all heroes who are healthy again or already in a room of the infirmary. Closes the window if no remaining hero can be
    /// put into a room.
    /// </summary>
    void RemoveTreated()
    {
        if (IsCamp || m_chooser is null) return;
        var waiting = Infirmary.Waiting(m_herolist);
        // Also closes the window if only exploring heroes are left, since they cannot be put into a room.
        if (waiting.Count == 0 || !Infirmary.HaveNeedtreatHeroInRoom())
        {
            PopWindowManager.Instance.RunWhenClosed(MyWndname, () => DoubleTapGuard.OnVanished());
            CloseWnd(false);
        }
        else if (waiting.Count < m_herolist.Count) m_chooser.DelHeroList([.. m_herolist.Except(waiting)]);
    }
}
