using System.Numerics;

namespace Client;

// What shows on the ground whom a choice would hit, and the dark from which caster and targets stand out.
public sealed partial class BattleCore
{
    /// <summary>Marks of one kind, which are hidden and used again.</summary>
    sealed class Marks(int effectId)
    {
        readonly List<BaseEffect> all = [];
        int shown;

        public void Show(Vector3 place)
        {
            if (shown < all.Count)
            {
                var used = all[shown++];
                used.p_effect?.Position = place;
                used.setDisplay(true);
                return;
            }
            if (EffectManager.Instance.createEffect(effectId, null, place, Vector3.Zero, true) is not { } mark) return;
            mark.play(() => mark.p_effect?.SetLayerBelow(Layer.Black_CharacterEffect));
            all.Add(mark);
            shown++;
        }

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

    const int NormalDark = 1;

    readonly Marks m_selftargetEffects = new(100002), m_selfTeamTargetEffect = new(100003), m_selfTeamRandomTargetEffect = new(100004);
    readonly Marks m_enemytargetEffects = new(100005), m_enemyTeamTargetEffect = new(100006), m_enemyTeamRandomTargetEffect = new(100007);

    Marks[] AllMarks => [m_selftargetEffects, m_selfTeamTargetEffect, m_selfTeamRandomTargetEffect, m_enemytargetEffects, m_enemyTeamTargetEffect, m_enemyTeamRandomTargetEffect];

    public bool GetIsCanShowTeamTarget => !m_isAutoBattle && isNoActionNow(false) && !getSelfTeamInfo().GetIsHadCommands();

    /// <summary>A mark under a whole team.</summary>
    /// <param name="israndom">Luck will choose among them.</param>
    public void PlayTeamTargetEffect(bool isenemy, bool israndom)
    {
        CloseAllTargetEffects();
        var marks = isenemy ? israndom ? m_enemyTeamRandomTargetEffect : m_enemyTeamTargetEffect
            : israndom ? m_selfTeamRandomTargetEffect : m_selfTeamTargetEffect;
        marks.Show(getTeamInfo(isenemy ? BattleDefine.BATTLE_TEAM_DEFENCE_INDEX : BattleDefine.BATTLE_TEAM_ATTACK_INDEX)!.location.toVector3());
    }

    public void PlayTargetEffects(List<BattleBaseController> alltargets)
    {
        CloseAllTargetEffects();
        foreach (var target in alltargets)
            if (target.p_creature is { } creature) (target.p_teamIndex == BattleDefine.BATTLE_TEAM_ATTACK_INDEX ? m_selftargetEffects : m_enemytargetEffects).Show(creature.getLocation());
    }

    public void CloseAllTargetEffects() => Array.ForEach(AllMarks, static marks => marks.Hide());

    public void AddHeroInBlackCamera(BattleBaseController controller) => controller.p_creature?.setShowInBlackCamera(true);
    public void RemoveHeroInBlackCamera(BattleBaseController controller) => controller.p_creature?.setShowInBlackCamera(false);

    /// <summary>All step back into the light.</summary>
    public void ClearCommandBlackCamera()
    {
        CameraManager.Instance.StopBlackByType(NormalDark);
        teamMembersForeach(RemoveHeroInBlackCamera);
    }
}
