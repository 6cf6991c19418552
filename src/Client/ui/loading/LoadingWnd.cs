namespace Client;

/// <summary>Takes all touches while the player has to wait, and turns a wheel after a moment.</summary>
public sealed partial class LoadingWnd : WoxComponent
{
    const float Patience = 0.5f;

    [Node] Node collider;
    [Node] Node msgsp;

    public bool IsTurning => msgsp.Active;

    public void Show(bool isBlocking, bool isLong)
    {
        collider.Active = isBlocking;
        StopDelayCall();
        if (!isLong) msgsp.Active = false;
        // While the player plays, most answers come before anybody would notice a wheel.
        else if (Global.gameState == GameState.GAMING) DelayCall(Patience, () => msgsp.Active = true);
        else msgsp.Active = true;
    }
}
