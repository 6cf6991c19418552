/*
 * Runs through three stages: the entrance, a stay during which the banner can be closed, and the
 * exit. The entrance starts at once if the hero has no model row, otherwise when the portrait has
 * loaded. Its end begins the stay and plays the hero's voice. A tap or the timer in OnUpdate then
 * calls PlayClosingAnimation, and the window closes when the exit animation ends.
 */
namespace Client;

/// <summary>
/// Announces that a hero of the team has died. Closes when the player taps. In automatic fights and replays, it also closes without a tap.
/// </summary>
public sealed partial class BattleHeroDeadWnd : BaseWnd
{
    const float AutoCloseSeconds = 1;
    const string NoVoice = "0";

    enum Stage { Entering, Staying, Leaving }

    [Argument] int m_resId;
    [Node("ActionNode")] Node m_actionnode;
    [Node("ActionNode/heronode/herotex")] UITexture m_herotexture;
    [Node("ActionNode/wordLb")] UILabel wordLb;
    [Node("ActionNode/tipLb")] UILabel tipLb;

    Stage m_playindex;
    /// <summary>
    /// Seconds of the stay counted so far. It grows only while the fight closes the banner
    /// automatically.
    /// </summary>
    float m_intertime;

    protected override void initWnd()
    {
        (m_playindex, m_intertime) = (Stage.Entering, 0);
        wordLb.Text = Text("BATTLE_HERO_DEAD_STR");
        tipLb.Text = Text("BATTLE_HERO_DEAD_TIP_STR");
        if (model_config.Instance.FindById(m_resId) is not { } model)
        {
            Enter();
            return;
        }
        BattleHeroSkillShowAction.Place(m_herotexture.Node, model.dead_off);
        // Hides the banner until the hero's portrait has loaded. Otherwise, the banner would be visible before its entrance animation.
        m_actionnode.Active = false;
        var picture = HeroUtil.GetHeroDaPoPath(model.role_path);
        m_herotexture.Node.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat($"{PathManager.HeroPictures}{model.role_path}/{picture}.mat", _ =>
        {
            m_actionnode.Active = true;
            Enter();
        });
    }

    QorPlayAnimtion Motion => m_actionnode.GetOrAdd<QorPlayAnimtion>();

    void Enter() => Motion.PlayAndReset("ActionNode", () =>
    {
        m_playindex = Stage.Staying;
        Motion.PlayAndReset("ActionNode_chixu");
        // No voice is played if the hero has no sound row or if the entry is "0" or empty.
        if (model_sound_config.Instance.FindById(m_resId) is { dead: not (NoVoice or "") } row)
            SoundManager.Instance.playRoleSoundByModelIdUseAudioSocus(Node.GetOrAdd<AudioSourceEvent>(), m_resId, row.dead, null);
    });

    public override void onClickOutOfSelf() => PlayClosingAnimation();

    protected override void OnUpdate()
    {
        if (m_playindex != Stage.Staying || !ClosesAutomatically) return;
        m_intertime += World.Clock.UnscaledDelta;
        if (m_intertime > AutoCloseSeconds) PlayClosingAnimation();
    }

    /// <summary>
    /// Read again on each update of the stay, so a change of mode takes effect while the banner is
    /// open. Without a battle, neither pattern matches and the banner waits for a tap.
    /// </summary>
    static bool ClosesAutomatically => BattleManager.Instance.p_BattleCore is { GetIsNeedAutoChooseAction: true } or { GetIsHadActionCommandBattle: true };

    void PlayClosingAnimation()
    {
        // Ignores taps during the entrance, and keeps a second tap from restarting the exit
        // animation.
        if (m_playindex != Stage.Staying) return;
        m_playindex = Stage.Leaving;
        Motion.PlayAndReset("ActionNode_2", () => CloseWnd(false));
    }
}
