namespace Client;

/// <summary>
/// The events that the battle sends to its screen, through <see cref="UICenterManager"/>. A screen only implements the methods that it needs. The
/// default implementations call their callback immediately, so that the battle continues.
/// </summary>
public interface IBattleUI
{
    Node Node { get; }

    void toDestory() => Node.Destroy();
    void setHelperWnd(Template? additionCell) { }
    void logicInit() { }
    void BeforeNextBattle() { }
    void StartNextBattle() { }
    void hideAllBattleUIEffect() { }
    void ShowBattleExitTip() => BattleManager.Instance.OnQuitBattle();

    void onRoundOut(int round) { }
    void onHeroRoundIn(long heroId) { }
    void OnBigRoundIn(Action? fincall) => fincall?.Invoke();
    void OnBattleWaveEnd() { }
    void onMonsterLeftSubstituteMemberChange() { }
    void OnBossSkillCdChange(bool isfirst) { }
    void OnBattleAddDamage(long damagevalue) { }

    void onBeAddBuff(BaseData data, BattleBuff buff) { }
    void onBuffRemoved(BaseData data, BattleBuff buff) { }
    void onBuffRoundUpdate(BattleBaseController controller, BattleBuff buff) { }
    void OnBuffDurationChange(BattleBaseController controller, BattleBuff buff) { }
    void onBuffLevelUpdate(BattleBaseController controller, BattleBuff buff) { }

    void SetIsAuto(bool isauto) { }
    void EndAutoPlay() { }
    void OnBattleTriggerGuide() { }

    void setSkillCast(int skillId, BaseData data, BattleCore.Faction faction, Action? fincall) => fincall?.Invoke();
    void OnStartShowJointSkill() { }
    void OnFinShowJointSkill() { }
    void ShowItemEffectTip(int stuffId, Action? fincall) => fincall?.Invoke();
    void PlayJointSkillInAction(int teamindex, Action? inendcall, Action? fincall) => fincall?.Invoke();
    void PlayJointSkillPreAction(int teamindex, Action? fincall) => fincall?.Invoke();
    void StopJointSkill() { }
    void PlayJointSkillEndToChangeScreen(Action? fincall) => fincall?.Invoke();
    void PlayBreakSchemeTip(Action? fincall) => fincall?.Invoke();

    List<float>? getBattleUnitWidget(int fromindex, int toindex) => null;
    bool AreUnitsSelected => false;
    bool GetUnitIsRemoveAndCreateActionFin() => true;
    void AddChooseTeamSkill(int skillId) { }
    void OnCannotUseChoosedUnits() { }
    void OnAddEnergyNums() { }
    void OnSkillUsedCostEnergy() { }
    void onUseActionUnits(List<BattleActionUnit> removeunits, List<BattleActionUnit> addunits, List<BattleActionUnitReNew> renewunits) { }
    void onReorderUnits(List<BattleActionUnit> newunits) { }
    void onHadTriggerBreakThrough() { }
    void onNewTriggerBreakThrough() { }
    void onAddBreakSchemePoint(int addpoint, int fromindex, int toindex) { }
    void onChooseHeroSkill(BattleBaseController caster, BattleActiveSkillData skillData, int fromindex, int toindex) { }
    void OnFinChooseUnit() { }
    void RemovePreSkillWhenSomeOneDead(BattleBaseController deadcontroller) { }
    void onSelfPreSetActionEnd() { }
    void onPrepareSelfOneCommandStart() { }
    void onPrepareSelfOneCommandSetFin() { }
    void onSelfOneCommandRunFin() { }
    void onSelfRecoverActionTimes(int recovertimes) { }
    void onSelfCommandGoEnemy() { }
    void onRunTeamIndexChange() { }
    void onGoSelfCommand() { }
    void AddBattleCommand(BattleTeamInfoActionCommand teamcommand) { }
    void OnBattleCommandRunEnd(int teamindex) { }
    void OnBattleBreakSchemeEnd(int teamindex) { }
    void OnBattleCommandRemoveOnSomeDead(List<BattleTeamInfoActionCommand> removecommands) { }
    void OnBattleSkillEnd() { }
    void OnSelfRunCommand(BattleTeamInfoActionCommand command) { }
    void OnSelfCannotRunCommand(BattleTeamInfoActionCommand command) { }
}
