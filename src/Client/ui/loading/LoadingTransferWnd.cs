/*
 * Slides a curtain from one side to its rest position, holds it there, and slides it off the other
 * side. It has its own parameterless start methods and replaces the base movingUpdate, so it uses
 * no captured image or end callback and follows the clock instead of a fixed step. The curtain
 * stays until PlayMoveOut is called.
 */
namespace Client;

/// <summary>A transition with a dark curtain that slides over the screen and off again. Only scripts use it.</summary>
[Template("Loading/LoadingTransferWnd")]
public sealed partial class LoadingTransferWnd : LoadingBaseTransferWnd
{
    const float CurtainDistance = 1300;

    [Node("Node/BlackSp")] Node m_blackSp;
    Vector3 restPosition;

    protected override void onCreated()
    {
        UIUtils.ChangeUIAdjustByHeight(m_blackSp);
        // Read after the adjustment, because each later offset is added to this position.
        restPosition = m_blackSp.LocalPosition;
    }

    public void PlayMoveIn()
    {
        Node.Active = true;
        if (p_state is LoadingTransferState.MOVINGIN or LoadingTransferState.WAITING) return;
        (p_state, p_startmovingintime) = (LoadingTransferState.MOVINGIN, 0);
        PlaceCurtain(-CurtainDistance);
    }

    public void PlayMoveOut()
    {
        // A repeated call while the curtain moves out does not restart the timer.
        if (p_state != LoadingTransferState.MOVEINTOUT) (p_state, p_startmovingouttime) = (LoadingTransferState.MOVEINTOUT, 0);
    }

    protected override void movingUpdate()
    {
        if (p_state == LoadingTransferState.MOVINGIN)
        {
            p_startmovingintime += World.Clock.Delta;
            // The third argument is the change, not the end value: -1300 + 1300 ends at offset 0,
            // where moving out begins.
            PlaceCurtain(EaseFuntion.QuadEaseIn(p_startmovingintime, -CurtainDistance, CurtainDistance, p_movingindurationtime));
            if (p_startmovingintime >= p_movingindurationtime) p_state = LoadingTransferState.WAITING;
        }
        else if (p_state == LoadingTransferState.MOVEINTOUT)
        {
            p_startmovingouttime += World.Clock.Delta;
            PlaceCurtain(EaseFuntion.QuadEaseIn(p_startmovingouttime, 0, CurtainDistance, p_movingoutdurationtime));
            if (p_startmovingouttime < p_movingoutdurationtime) return;
            p_state = LoadingTransferState.UNSTART;
            Node.Active = false;
        }
    }

    void PlaceCurtain(float offset) => m_blackSp.LocalPosition = restPosition + new Vector3(offset, 0, 0);
}
