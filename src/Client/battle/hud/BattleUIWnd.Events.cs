namespace Client;

// Passes the battle's events on to the parts of the screen that show them.
public sealed partial class BattleUIWnd
{
    public void onPrepareSelfOneCommandStart() => m_commandUnitSetWnd.onPrepareSelfOneCommandStart();
    public void onPrepareSelfOneCommandSetFin() => m_commandUnitSetWnd.onPrepareSelfOneCommandSetFin();
    public void onSelfPreSetActionEnd() => m_commandUnitSetWnd.onSelfPreSetActionEnd();
    public void onSelfOneCommandRunFin() => m_commandUnitSetWnd.onSelfOneCommandRunFin();
    public void onSelfRecoverActionTimes(int recovertimes) => m_commandUnitSetWnd.onSelfRecoverActionTimes(recovertimes);
    public void onSelfCommandGoEnemy() => m_commandUnitSetWnd.onPrepareBattleSelfCommandFin();
    public void onRunTeamIndexChange() => m_commandUnitSetWnd.onRunTeamIndexChange();
    public void onGoSelfCommand() => m_commandUnitSetWnd.onPrepareBattleSelfCommandIn();
    public void AddBattleCommand(BattleTeamInfoActionCommand teamcommand) => m_commandUnitSetWnd.AddBattleCommand(teamcommand);
    public void OnBattleCommandRunEnd(int teamindex) => m_commandUnitSetWnd.OnBattleCommandRunEnd(teamindex);
    public void OnBattleCommandRemoveOnSomeDead(List<BattleTeamInfoActionCommand> removecommands) => m_commandUnitSetWnd.OnBattleCommandRemoveOnSomeDead(removecommands);
    public void OnBattleWaveEnd() => m_commandUnitSetWnd.OnBattleWaveEnd();
    public void onUseActionUnits(List<BattleActionUnit> removeunits, List<BattleActionUnit> addunits, List<BattleActionUnitReNew> renewunits) =>
        m_commandUnitSetWnd.onUseActionUnits(removeunits, addunits, renewunits);
    public void onReorderUnits(List<BattleActionUnit> newunits) => m_commandUnitSetWnd.onReorderUnits(newunits);
    public void onChooseHeroSkill(BattleBaseController caster, BattleActiveSkillData skillData, int fromindex, int toindex) =>
        m_commandUnitSetWnd.onChooseHeroSkill(caster, skillData, fromindex, toindex);
    public void OnFinChooseUnit() => m_commandUnitSetWnd.OnFinChooseUnit();
    public void OnCannotUseChoosedUnits() => m_commandUnitSetWnd.OnCannotUseChoosedUnits();
    public void OnAddEnergyNums() => m_commandUnitSetWnd.OnAddEnergyNums();
    public void OnSkillUsedCostEnergy() => m_commandUnitSetWnd.OnSkillUsedCostEnergy();
    public void AddChooseTeamSkill(int skillId) => m_commandUnitSetWnd.AddChooseTeamSkill(skillId);
    public void OnBattleAddDamage(long damagevalue) => m_commandUnitSetWnd.OnBattleAddDamage(damagevalue);
    public void OnBattleSkillEnd() => m_commandUnitSetWnd.OnBattleSkillEnd();
    public void OnSelfRunCommand(BattleTeamInfoActionCommand command) => m_commandUnitSetWnd.OnSelfRunCommand(command);
    public void OnSelfCannotRunCommand(BattleTeamInfoActionCommand command) => m_commandUnitSetWnd.OnSelfCannotRunCommand(command);
    public void onHadTriggerBreakThrough() => m_commandUnitSetWnd.onHadTriggerBreakThrough();
    public void onNewTriggerBreakThrough() => m_commandUnitSetWnd.onNewTriggerBreakThrough();
    public void onAddBreakSchemePoint(int addpoint, int fromindex, int toindex) => m_commandUnitSetWnd.onAddBreakSchemePoint(addpoint, fromindex, toindex);
    public bool GetUnitIsRemoveAndCreateActionFin() => m_commandUnitSetWnd.GetUnitIsRemoveAndCreateActionFin();
    public bool AreUnitsSelected => m_commandUnitSetWnd.GetIsHadChoose();

    public List<float>? getBattleUnitWidget(int fromindex, int toindex) => m_commandUnitSetWnd.getBattleUnitWidget(fromindex, toindex);

    public void OnBattleBreakSchemeEnd(int teamindex)
    {
        m_commandUnitSetWnd.OnBattleBreakSchemeEnd(teamindex);
        onMonsterLeftSubstituteMemberChange();
    }

    public void OnBossSkillCdChange(bool isfirst)
    {
        if (Battle.IsBoosBattle) m_bossUI.OnBossSkillCdChange(isfirst);
    }

    public void onBeAddBuff(BaseData data, BattleBuff buff) => BossPanelOf(data)?.onBeAddBuff(buff);
    public void onBuffRemoved(BaseData data, BattleBuff buff) => BossPanelOf(data)?.onBuffRemoved(buff);
    public void onBuffRoundUpdate(BattleBaseController controller, BattleBuff buff) => BossPanelOf(controller.p_data)?.onBuffRoundUpdate(buff);
    public void OnBuffDurationChange(BattleBaseController controller, BattleBuff buff) => BossPanelOf(controller.p_data)?.OnBuffDurationChange(buff);
    public void onBuffLevelUpdate(BattleBaseController controller, BattleBuff buff) => BossPanelOf(controller.p_data)?.onBuffLevelUpdate(buff);

    public void onHeroRoundIn(long heroId)
    {
        OnBattleSkillEnd();
        if (bossHead.Active) m_bossUI.onHeroRoundIn(heroId);
    }

    /// <summary>Returns the boss panel if the fighter with the buff is the boss, or else null.</summary>
    BattleBossUI? BossPanelOf(BaseData carrier) =>
        Battle.p_bossController is { } boss && boss.p_id == carrier.getValueInt64(AttrKeyDefine.ATTR_ID) ? m_bossUI : null;

    // Shows animations that the battle waits for
    public void setSkillCast(int skillId, BaseData data, BattleCore.Faction faction, Action? fincall) => m_heroSkillShow.showHeroSkillTip(skillId, data, faction, fincall);
    public void ShowItemEffectTip(int stuffId, Action? fincall) => m_heroSkillShow.ShowItemEffectTip(stuffId, fincall);
    public void PlayJointSkillInAction(int teamindex, Action? inendcall, Action? fincall) => m_heroSkillShow.PlayJointSkillInAction(teamindex, inendcall, fincall);
    public void PlayJointSkillPreAction(int teamindex, Action? fincall) => m_heroSkillShow.PlayJointSkillPreAction(teamindex, fincall);
    public void StopJointSkill() => m_heroSkillShow.StopJointSkill();
    public void PlayJointSkillEndToChangeScreen(Action? fincall) => m_heroSkillShow.PlayJointSkillEndToChangeScreen(fincall);
    public void PlayBreakSchemeTip(Action? fincall) => m_heroSkillShow.PlayBreakSchemeTip(fincall);

    public void OnStartShowJointSkill() => m_battlenode.Active = board.Active = false;
    public void OnFinShowJointSkill() => m_battlenode.Active = board.Active = true;
}
