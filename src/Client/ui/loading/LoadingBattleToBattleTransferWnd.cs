/*
 * Poses one animator by hand, first over the captured screen image and then, once that image is
 * gone, over the new scene. The base class advances the timers each frame, and the update
 * overrides pass them to PlayAt.
 */
namespace Client;

/// <summary>The transition between two waves of a battle, or between two floors of an exploration level.</summary>
[Template(TemplateName)]
public sealed partial class LoadingBattleToBattleTransferWnd : LoadingBaseTransferWnd
{
    public const string TemplateName = "Loading/TransferBattleToBattleWnd";

    const string InState = "actionnode";
    const string OutState = "actionnode_guan";

    [Node("actionnode")] Animator m_animator;
    [Node("actionnode/tearTexture")] UITexture m_texture;

    public override void PlayMoveIn(RenderTarget texture, bool autoclose, Action? autocloseEndCall)
    {
        p_type = LoadingTransferType.BATTLE_TO_NEXTBATTLE;
        m_texture.SetSize(UIScreen.Instance.getScreenW(), UIScreen.Instance.getScreenH());
        base.PlayMoveIn(texture, autoclose, autocloseEndCall);
        (p_movingindurationtime, p_movingoutdurationtime) = (1, 0.5f);
        m_texture.Node.Active = true;
        m_texture.Source = texture;
        m_animator.Mode = AnimatorMode.Unscaled;
        PlayAt(InState, 0);
    }

    public override string[]? getLoadPaths() => [PathManager.Instance.getUITemplatePath(TemplateName)];

    /// <summary>
    /// At the base step of 0.0666 a frame, moving in takes 16 frames (1.0656 reaches 1) and moving
    /// out takes 8.
    /// </summary>
    protected override void onUpdateMovingIn() => PlayAt(InState, p_startmovingintime);

    protected override void onStartMoveOut()
    {
        m_texture.Node.Active = false;
        m_texture.Source = null;
        // Also clears p_texture, so the release in playMovingOutEnd does not give the image back
        // twice.
        ReleaseTexture();
    }

    protected override void onUpdateMovingOut() => PlayAt(OutState, p_startmovingouttime);

    void PlayAt(string state, float seconds)
    {
        m_animator.Enabled = true;
        m_animator.PlayAt(state, seconds);
        m_animator.Step(0);
        // Keeps the animator from advancing by itself between calls.
        m_animator.Enabled = false;
    }
}
