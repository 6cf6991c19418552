namespace Client;

/// <summary>
/// A transition between two scenes. A captured image of the screen moves in, waits until the new scene is ready, and moves out. Every frame advances
/// the animation by the same step, however long the frame takes.
/// </summary>
public abstract class LoadingBaseTransferWnd : WoxComponent
{
    const float FrameStep = 0.0666f;

    public enum LoadingTransferType
    {
        LEVEL_TO_BATTLE = 1,
        BATTLE_TO_NEXTBATTLE = 2,
        VISIT_BUILDINGS = 3,
    }

    public enum LoadingTransferState
    {
        UNSTART = 0,
        MOVINGIN = 1,
        WAITING = 2,
        /// <summary>The image is moving out, and the new scene appears.</summary>
        MOVEINTOUT = 3,
    }

    protected float p_startmovingintime;
    protected float p_movingindurationtime = 1;
    protected float p_startmovingouttime;
    protected float p_movingoutdurationtime = 1;
    /// <summary>Whether the image moves out as soon as it has moved in.</summary>
    protected bool is_canmoveout;
    protected Action? m_endcall;

    /// <summary>The type of the transition. 0 if there has been no transition yet.</summary>
    public LoadingTransferType p_type { get; protected set; }
    public LoadingTransferState p_state { get; protected set; }
    /// <summary>The captured image of the screen. This window must release it.</summary>
    public RenderTarget? p_texture { get; private set; }

    public bool getIsShowTransfer() => p_state != LoadingTransferState.UNSTART;

    public virtual void PlayMoveIn(RenderTarget texture, bool autoclose, Action? autocloseEndCall)
    {
        ReleaseTexture();
        p_texture = texture;
        Node.Active = true;
        if (p_state is LoadingTransferState.MOVINGIN or LoadingTransferState.WAITING) return;
        (p_state, p_startmovingintime) = (LoadingTransferState.MOVINGIN, 0);
        (is_canmoveout, m_endcall) = (autoclose, autocloseEndCall);
    }

    public virtual void PlayMoveOut(Action? endcall)
    {
        if (p_state == LoadingTransferState.UNSTART) return;
        m_endcall = endcall;
        switch (p_state)
        {
            case LoadingTransferState.WAITING:
                (p_state, p_startmovingouttime) = (LoadingTransferState.MOVEINTOUT, 0);
                onStartMoveOut();
                break;
            case LoadingTransferState.MOVINGIN:
                is_canmoveout = true;
                break;
            case LoadingTransferState.MOVEINTOUT:
                playMovingOutEnd();
                break;
        }
    }

    protected virtual void onStartMoveOut() { }

    protected virtual void onUpdateMovingIn() { }

    protected virtual void onUpdateMovingOut() { }

    protected virtual void playMovingInEnd()
    {
        p_state = LoadingTransferState.WAITING;
        if (is_canmoveout) PlayMoveOut(m_endcall);
    }

    protected virtual void playMovingOutEnd()
    {
        p_state = LoadingTransferState.UNSTART;
        ReleaseTexture();
        Node.Active = false;
        CallOnce(ref m_endcall);
    }

    protected virtual void movingUpdate()
    {
        if (p_state == LoadingTransferState.MOVEINTOUT)
        {
            p_startmovingouttime += FrameStep;
            onUpdateMovingOut();
            if (p_startmovingouttime >= p_movingoutdurationtime) playMovingOutEnd();
        }
        else if (p_state == LoadingTransferState.MOVINGIN)
        {
            p_startmovingintime += FrameStep;
            onUpdateMovingIn();
            if (p_startmovingintime >= p_movingindurationtime) playMovingInEnd();
        }
    }

    /// <summary>Returns the paths of the assets to release when the window is destroyed.</summary>
    public virtual string[]? getLoadPaths() => null;

    protected void ReleaseTexture()
    {
        if (p_texture is null) return;
        CaptureBG.Instance.GiveBack(p_texture);
        p_texture = null;
    }

    protected override void OnUpdate() => movingUpdate();

    protected override void onDestroyed() => ReleaseTexture();
}
