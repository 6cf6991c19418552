/*
 * Shows whose turn it is, which enemy is chosen and whom a skill would hit. The chosen target and
 * the current turn have one mark each, which is created on first use and then moved. Warnings are
 * kept per fighter in m_skillroundEffect, and target marks come from six Marks pools that are
 * hidden and reused. UpdateChosenMark reads the battle's state, so it has to be called after each
 * change that affects it. closeAllActionEffect and Marks.End dispose of the effects when the
 * battle is destroyed.
 */
using static Shared.GameValueDefine;

namespace Client;

// Marks the current turn and the possible targets, and darkens the scene around the caster and the targets.
public sealed partial class BattleCore
{
    /// <summary>A pool of identical visual effects that mark the targets of a skill.</summary>
    sealed class Marks(int effectId)
    {
        readonly List<BaseEffect> all = [];
        /// <summary>
        /// The first entries of the list, up to this number, are in use, and the rest are hidden
        /// spares. If three marks exist and two are shown after Hide, this is 2 and the third stays
        /// hidden.
        /// </summary>
        int shown;

        public void Show(Vector3 position)
        {
            if (shown < all.Count)
            {
                var used = all[shown++];
                used.setPosition(position);
                used.setDisplay(true);
                return;
            }
            // A failed creation leaves the list and the count unchanged, so the two still match.
            if (EffectManager.Instance.createEffect(effectId, null, position, Vector3.Zero, true) is not { } mark) return;
            // Added and counted before play, because the callback looks up the mark's place and
            // compares it with the count.
            all.Add(mark);
            shown++;
            // Hides the mark again after loading if it is no longer needed.
            mark.play(() =>
            {
                mark.p_effect?.SetLayerRecursively(Layer.Black_CharacterEffect);
                // After End the mark is no longer in the list. IndexOf then returns -1, and the
                // disposed mark is left alone.
                if (all.IndexOf(mark) >= shown) mark.setDisplay(false);
            });
        }

        /// <summary>
        /// Keeps the effects loaded for the next Show. End disposes of them, including the hidden
        /// ones.
        /// </summary>
        public void Hide()
        {
            for (var i = 0; i < shown; i++) all[i].setDisplay(false);
            shown = 0;
        }

        public void End()
        {
            all.ForEach(static mark => mark.endAndDispose(true));
            all.Clear();
            shown = 0;
        }
    }

    internal AsyncTemplate RingTemplate { get; } = new("Prefabs/PublishEffects/tongyong/place_ring.prefab");

    // Marks for the chosen target and for the fighter whose turn it is

    const int ChosenMark = EFFECT_ID_CHOOSE_TARGET, TurnMark = EFFECT_ID_BATTLE_ACTION, ThreatMark = EFFECT_ID_MONSTER_WARNING;

    BaseEffect? m_chooseTargetEffect, m_actionEffect;
    /// <summary>
    /// Warning marks by the fighter's p_id, at most one for each fighter.
    /// </summary>
    readonly Dictionary<long, BaseEffect> m_skillroundEffect = [];
    bool m_isinskillcamera;

    /// <summary>Whether the chosen target can be marked: only while the player's side acts, and not during close-ups of skills.</summary>
    bool GetIsCanShowChooseTargetEffect => IsInSelfAction && !m_isinskillcamera && WaveWinFaction == AttackStatu.FIGHTING;

    /// <param name="replay">Whether to restart the mark's animation, as for a new choice.</param>
    void UpdateChosenMark(bool replay)
    {
        if (p_screen is null) return;
        // A missing or fallen target, or a moment when marks are not allowed, only hides the mark.
        // It is kept for the next target.
        if (p_chooseTarget is not { isDeadHp: false } target || !GetIsCanShowChooseTargetEffect)
        {
            m_chooseTargetEffect?.setDisplay(false);
            return;
        }
        var position = target.GetBackPos().toVector3();
        // Has to be read before the assignment below, which fills the field. A new effect must be
        // started with play, while an existing one only needs to be displayed again.
        var isNew = m_chooseTargetEffect is null;
        m_chooseTargetEffect ??= EffectManager.Instance.createWorldEffect(ChosenMark, position, Vector3.Zero, true);
        m_chooseTargetEffect?.setPosition(position);
        // Attaches the arrow to the target's model, so that it stays close above the target's head and does not point at fighters further back.
        m_chooseTargetEffect?.setWearer(target.p_creature?.p_Model);
        if (isNew) m_chooseTargetEffect?.play();
        else m_chooseTargetEffect?.setDisplay(true);
        if (replay) m_chooseTargetEffect?.rePlay();
    }

    public void SetIsInSkillCamera(bool isinskillcamera)
    {
        m_isinskillcamera = isinskillcamera;
        UpdateChosenMark(false);
    }

    /// <summary>
    /// Moves the single turn mark to this figure's model. A new one is only created if there is
    /// none yet or its effect has been destroyed. Without a loaded model node nothing happens, and
    /// the mark stays where it was.
    /// </summary>
    public void playActionEffect(GOBaseCreature figure)
    {
        if (figure.p_Model is not { p_ModelNode: { } node } model) return;
        if (m_actionEffect is { p_effect.IsDestroyed: false } mark)
        {
            mark.setParent(node);
            mark.setWearer(model);
            mark.setDisplay(true);
            return;
        }
        m_actionEffect = EffectManager.Instance.createWorldEffect(TurnMark, Vector3.Zero, Vector3.Zero, true, node);
        m_actionEffect?.setWearer(model);
        m_actionEffect?.play();
    }

    public void closeActionEffect()
    {
        // Detaches the mark from the fighter's model, so that it can outlast the model and be
        // attached to the next fighter.
        m_actionEffect?.setParent(null);
        m_actionEffect?.setDisplay(false);
    }

    public void playSkillRoundActionEffect(BattleBaseController controller)
    {
        // A figure whose model is still loading gets no mark, and the request is not remembered. A
        // fighter who already has a mark keeps it.
        if (controller.p_creature is not { isDesTroyed: false, p_Model.IsLoadingModel: false } figure || m_skillroundEffect.ContainsKey(controller.p_id))
            return;
        if (EffectManager.Instance.createEffectByModel(ThreatMark, figure.p_Model!, true) is not { } effect) return;
        effect.play();
        m_skillroundEffect[controller.p_id] = effect;
    }

    public void closeSkillRoundActionEffect(BattleBaseController controller)
    {
        // Removes the entry and gets its effect in one step, so a second call, or one for a
        // fighter without a mark, does nothing.
        if (m_skillroundEffect.Remove(controller.p_id, out var effect)) effect.endAndDispose();
    }

    void closeAllActionEffect()
    {
        foreach (var effect in m_skillroundEffect.Values) effect.endAndDispose();
        m_skillroundEffect.Clear();
        m_actionEffect?.endAndDispose(true);
        m_chooseTargetEffect?.endAndDispose(true);
        (m_actionEffect, m_chooseTargetEffect) = (null, null);
    }

    const int NormalDarkeningType = 1;

    readonly Marks m_selftargetEffects = new(EFFECT_ID_SELF_TARGET), m_selfTeamTargetEffect = new(EFFECT_ID_TEAM_SELF_TARGET), m_selfTeamRandomTargetEffect = new(EFFECT_ID_TEAM_SELF_RANDOM_TARGET);
    readonly Marks m_enemytargetEffects = new(EFFECT_ID_ENEMY_TARGET), m_enemyTeamTargetEffect = new(EFFECT_ID_TEAM_ENEMY_TARGET),
        m_enemyTeamRandomTargetEffect = new(EFFECT_ID_TEAM_ENEMY_RANDOM_TARGET);

    /// <summary>
    /// Hiding and disposing both go through this list, so a new pool must be added here or its
    /// marks would stay in the scene.
    /// </summary>
    Marks[] AllMarks =>
        [m_selftargetEffects, m_selfTeamTargetEffect, m_selfTeamRandomTargetEffect, m_enemytargetEffects, m_enemyTeamTargetEffect, m_enemyTeamRandomTargetEffect];

    public bool GetIsCanShowTeamTarget => !m_isAutoBattle && isNoActionNow(false) && !getSelfTeamInfo().GetIsHadCommands();

    /// <summary>Marks all members of a team as targets.</summary>
    /// <param name="israndom">Whether the skill chooses random targets.</param>
    public void PlayTeamTargetEffect(bool isenemy, bool israndom)
    {
        // Clears the previous marks first, so that marks for single fighters and for whole teams
        // are never mixed.
        CloseAllTargetEffects();
        var marks = isenemy ? israndom ? m_enemyTeamRandomTargetEffect : m_enemyTeamTargetEffect
            : israndom ? m_selfTeamRandomTargetEffect : m_selfTeamTargetEffect;
        // Places one large mark at the team's location instead of one for each member. The team
        // must exist.
        marks.Show(getTeamInfo(isenemy ? BattleDefine.BATTLE_TEAM_DEFENCE_INDEX : BattleDefine.BATTLE_TEAM_ATTACK_INDEX)!.location.toVector3());
    }

    public void PlayTargetEffects(List<BattleBaseController> alltargets)
    {
        CloseAllTargetEffects();
        // Fighters without a figure are skipped. The colour of the side depends on the target's
        // team, not on who casts the skill.
        foreach (var target in alltargets)
            if (target.p_creature is { } creature)
                (target.p_teamIndex == BattleDefine.BATTLE_TEAM_ATTACK_INDEX ? m_selftargetEffects : m_enemytargetEffects).Show(creature.getLocation());
    }

    public void CloseAllTargetEffects() => Array.ForEach(AllMarks, static marks => marks.Hide());

    public void AddHeroInBlackCamera(BattleBaseController controller) => controller.p_creature?.setShowInBlackCamera(true);
    public void RemoveHeroInBlackCamera(BattleBaseController controller) => controller.p_creature?.setShowInBlackCamera(false);

    /// <summary>
    /// Ends the darkening and takes all team members out of it, including those added by
    /// AddHeroInBlackCamera.
    /// </summary>
    public void ClearCommandBlackCamera()
    {
        CameraManager.Instance.StopBlackByType(NormalDarkeningType);
        teamMembersForeach(RemoveHeroInBlackCamera);
    }
}
