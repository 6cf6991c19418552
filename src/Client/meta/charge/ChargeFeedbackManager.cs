namespace Client;

/// <summary>What comes back for purchases, and for telling others. Nothing does so far.</summary>
public sealed partial class ChargeFeedbackManager : BaseManager<ChargeFeedbackManager>
{
    public ChargeFeedbackManager() => regist<GameShareWnd>(WndNameDefine.GAMESHARE_WND);

    /// <summary>For scripts to fill.</summary>
    public bool HaveShare() => false;
}
