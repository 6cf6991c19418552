using static Client.RendererMaterialSetter;

namespace Client;

// The animations of a fighter's death and arrival.
public sealed partial class BattleBaseController
{
    const float FadeTime = 0.9f;
    const int ReviveShow = GameValueDefine.EFFECT_ID_SKILL_CALL_MONSTER;

    /// <summary>The slow motion of a boss's death: its length in steps, each of which takes ten times as long, and its delay after the hit.</summary>
    const int StillMoment = 3, BeforeStillMoment = 10;

    int Passing => EffectRows.IdOf(P_IsBoss ? "passage" : "passing", P_IsPlayer ? "light" : "gloom");

    /// <summary>The values for fading a dying figure, first to half its opacity and then completely.</summary>
    static readonly int[] dying = [0, 50];

    void ShowDeath()
    {
        m_hideEffect?.endAndDispose();
        m_hideEffect = null;
        p_core.closeSkillRoundActionEffect(this);
        EndRing();
        Figure!.disPoseHead();
        Figure.resumeAction();
        if (P_IsBoss) ShowDownfall(Figure);
        if (getIsNeesShowDeadWnd()) p_core.addDeadShow(this);
        else setRealDeadAction();
    }

    /// <summary>Whether a window announces the death. Only for the player's most important heroes.</summary>
    bool getIsNeesShowDeadWnd() => P_IsPlayer && p_teaminfo.GetIsSelfTeam() && servant_hero_proto.Instance.FindById(p_data.getValueInt32(AttrKeyDefine.ATTR_PROTOID)) is { showbigpic: 1 };

    public void setRealDeadAction()
    {
        if (Figure is { } figure) figure.setAction(ActionNameDefine.ACTION_DEAD, _ => onDeadFinCall(figure));
        else p_core.onRealDeadActionEnd();
    }

    static void ShowDownfall(GOBaseCreature figure)
    {
        ShowEffect(figure, EffectRows.IdOf("downfall", "gloom"), isScaled: false);
        BattleManager.Instance.setBattleSlow(StillMoment, BeforeStillMoment);
    }

    void onDeadFinCall(GOBaseCreature figure)
    {
        ShowEffect(figure, Passing, isScaled: false);
        figure.setShadow(false);
        figure.SetMaterialEffect(MATER_FADE_INDEX, FadeTime, figure.setDeadEnd, "", null, dying);
        p_core.onRealDeadActionEnd();
    }

    internal void ShowArrival(bool isRevived)
    {
        if (Figure is not { } figure) return;
        figure.setVisible(true);
        if (isRevived) figure.OnceThere(() =>
        {
            ShowEffect(figure, ReviveShow, isScaled: false);
            figure.playHurtSound("zhaohuan");
        });
    }
}
