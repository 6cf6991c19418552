namespace Client;

// Forwards calls to the battle screen.
public sealed partial class UICenterManager
{
    /// <summary>Asks whether the player wants to leave the battle. The opening battle of the story cannot be left.</summary>
    public void ShowBattleExitTip()
    {
        var battle = BattleManager.Instance;
        if (battle.IsInbattleScene && battle.Rules.IsStory) return;
        m_battleWnd?.ShowBattleExitTip();
    }

    public void onBattleEndShow() => m_battleWnd?.Node.Active = true;

    public void InitBattle() => m_battleWnd?.logicInit();
    public void BeforeNextBattle() => m_battleWnd?.BeforeNextBattle();
    public void StartNextBattle() => m_battleWnd?.StartNextBattle();
    public void hideAllBattleUIEffect() => m_battleWnd?.hideAllBattleUIEffect();
    public void onRoundOut(int round) => m_battleWnd?.onRoundOut(round);
    public void onHeroRoundIn(long heroId) => m_battleWnd?.onHeroRoundIn(heroId);
    public void OnBattleWaveEnd() => m_battleWnd?.OnBattleWaveEnd();
    public void onMonsterLeftSubstituteMemberChange() => m_battleWnd?.onMonsterLeftSubstituteMemberChange();
    public void OnBossSkillCdChange(bool isfirst) => m_battleWnd?.OnBossSkillCdChange(isfirst);
    public void OnBattleAddDamage(long damagevalue) => m_battleWnd?.OnBattleAddDamage(damagevalue);
    public void SetIsAuto(bool isauto) => m_battleWnd?.SetIsAuto(isauto);
    public void EndAutoPlay() => m_battleWnd?.EndAutoPlay();
    public void OnBattleGuideTrigger() => m_battleWnd?.OnBattleTriggerGuide();

    public void onBeAddBuff(BaseData data, BattleBuff buff) => m_battleWnd?.onBeAddBuff(data, buff);
    public void onBuffRemoved(BaseData data, BattleBuff buff) => m_battleWnd?.onBuffRemoved(data, buff);
    public void onBuffRoundUpdate(BattleBaseController controller, BattleBuff buff) => m_battleWnd?.onBuffRoundUpdate(controller, buff);
    public void OnBuffDurationChange(BattleBaseController controller, BattleBuff buff) => m_battleWnd?.OnBuffDurationChange(controller, buff);
    public void onBuffLevelUpdate(BattleBaseController controller, BattleBuff buff) => m_battleWnd?.onBuffLevelUpdate(controller, buff);

    // Animations for which the battle waits

    public void setSkillCast(int skillId, BaseData data, BattleCore.Faction faction, Action? fincall) =>
        Show(fincall, screen => screen.setSkillCast(skillId, data, faction, fincall));

    public void OnStartShowJointSkill() => m_battleWnd?.OnStartShowJointSkill();
    public void OnFinShowJointSkill() => m_battleWnd?.OnFinShowJointSkill();

    public void OnBattleBigRoundIn(Action? fincall) => Show(fincall, screen => screen.OnBigRoundIn(fincall));
    public void ShowItemEffectTip(int stuffId, Action? fincall) => Show(fincall, screen => screen.ShowItemEffectTip(stuffId, fincall));
    public void PlayJointSkillInAction(int teamindex, Action? inendcall, Action? fincall) =>
        Show(fincall, screen => screen.PlayJointSkillInAction(teamindex, inendcall, fincall));
    public void PlayJointSkillPreAction(int teamindex, Action? fincall) => Show(fincall, screen => screen.PlayJointSkillPreAction(teamindex, fincall));
    public void StopJointSkill() => m_battleWnd?.StopJointSkill();
    public void PlayJointSkillEndToChangeScreen(Action? fincall) => Show(fincall, screen => screen.PlayJointSkillEndToChangeScreen(fincall));
    public void PlayBreakSchemeTip(Action? fincall) => Show(fincall, screen => screen.PlayBreakSchemeTip(fincall));

    void Show(Action? fincall, Action<IBattleUI> show)
    {
        if (m_battleWnd is { } screen) show(screen);
        else fincall?.Invoke();
    }

    internal bool AreUnitsSelected => m_battleWnd?.AreUnitsSelected == true;

    public List<float>? getBattleUnitWidget(int fromindex, int toindex) => m_battleWnd?.getBattleUnitWidget(fromindex, toindex);
    public bool GetUnitIsRemoveAndCreateActionFin() => m_battleWnd?.GetUnitIsRemoveAndCreateActionFin() ?? true;
    public void AddChooseTeamSkill(int skillId) => m_battleWnd?.AddChooseTeamSkill(skillId);
    public void OnCannotUseChoosedUnits() => m_battleWnd?.OnCannotUseChoosedUnits();
    public void OnAddEnergyNums() => m_battleWnd?.OnAddEnergyNums();
    public void OnSkillUsedCostEnergy() => m_battleWnd?.OnSkillUsedCostEnergy();
    public void onUseActionUnits(List<BattleActionUnit> removeunits, List<BattleActionUnit> addunits) => onUseActionUnitsAndReNew(removeunits, addunits, []);
    public void onUseActionUnitsAndReNew(List<BattleActionUnit> removeunits, List<BattleActionUnit> addunits, List<BattleActionUnitReNew> renewunits) =>
        m_battleWnd?.onUseActionUnits(removeunits, addunits, renewunits);
    public void onReorderUnits(List<BattleActionUnit> newunits) => m_battleWnd?.onReorderUnits(newunits);
    public void onHadTriggerBreakScheme() => m_battleWnd?.onHadTriggerBreakThrough();
    public void onNewTriggerBreakThrough() => m_battleWnd?.onNewTriggerBreakThrough();
    public void onAddBreakSchemePoint(int addpoint, int fromindex, int toindex) => m_battleWnd?.onAddBreakSchemePoint(addpoint, fromindex, toindex);
    public void onChooseHeroSkill(BattleBaseController caster, BattleActiveSkillData skillData, int fromindex, int toindex) =>
        m_battleWnd?.onChooseHeroSkill(caster, skillData, fromindex, toindex);
    public void OnFinChooseUnit() => m_battleWnd?.OnFinChooseUnit();
    public void RemovePreSkillWhenSomeOneDead(BattleBaseController deadcontroller) => m_battleWnd?.RemovePreSkillWhenSomeOneDead(deadcontroller);
    public void onSelfPreSetActionEnd() => m_battleWnd?.onSelfPreSetActionEnd();
    public void onPrepareSelfOneCommandStart() => m_battleWnd?.onPrepareSelfOneCommandStart();
    public void onPrepareSelfOneCommandSetFin() => m_battleWnd?.onPrepareSelfOneCommandSetFin();
    public void onSelfOneCommandRunFin() => m_battleWnd?.onSelfOneCommandRunFin();
    public void onSelfRecoverActionTimes(int recovertimes) => m_battleWnd?.onSelfRecoverActionTimes(recovertimes);
    public void onSelfCommandGoEnemy() => m_battleWnd?.onSelfCommandGoEnemy();
    public void onRunTeamIndexChange() => m_battleWnd?.onRunTeamIndexChange();
    public void onGoSelfCommand() => m_battleWnd?.onGoSelfCommand();
    public void AddBattleCommand(BattleTeamInfoActionCommand teamcommand) => m_battleWnd?.AddBattleCommand(teamcommand);
    public void OnBattleCommandRunEnd(int teamindex) => m_battleWnd?.OnBattleCommandRunEnd(teamindex);
    public void OnBattleBreakSchemeEnd(int teamindex) => m_battleWnd?.OnBattleBreakSchemeEnd(teamindex);
    public void OnBattleCommandRemoveOnSomeDead(List<BattleTeamInfoActionCommand> removecommands) => m_battleWnd?.OnBattleCommandRemoveOnSomeDead(removecommands);
    public void OnBattleSkillEnd() => m_battleWnd?.OnBattleSkillEnd();
    public void OnSelfRunCommand(BattleTeamInfoActionCommand command) => m_battleWnd?.OnSelfRunCommand(command);
    public void OnSelfCannotRunCommand(BattleTeamInfoActionCommand command) => m_battleWnd?.OnSelfCannotRunCommand(command);
}
