namespace Client;

/// <summary>A transition in which the image of the screen tears apart. Used when a battle starts, and for visits to other players' towns.</summary>
[Template("Loading/TearingWnd")]
public sealed class LoadingLevelToBattleTransferWnd : LoadingBaseTransferWnd
{
    TornScreenshot? screenshot;

    public override void PlayMoveIn(RenderTarget texture, bool autoclose, Action? autocloseEndCall)
    {
        p_type = LoadingTransferType.LEVEL_TO_BATTLE;
        base.PlayMoveIn(texture, autoclose, autocloseEndCall);
        (p_movingindurationtime, p_movingoutdurationtime) = (1, 0.4f);
        (screenshot ??= new TornScreenshot(Node)).Show(texture);
    }

    public override string[]? getLoadPaths() => PathManager.Instance.getWndTemplatePath(WndNameDefine.TEARING_WND);

    protected override void onUpdateMovingIn() => screenshot!.PlayAt(p_startmovingintime);

    /// <summary>Continues the animation from the point where it paused after the image had moved in.</summary>
    protected override void onUpdateMovingOut() => screenshot!.PlayAt(p_movingindurationtime + p_startmovingouttime);

    protected override void playMovingOutEnd()
    {
        screenshot!.Clear();
        base.playMovingOutEnd();
    }
}
