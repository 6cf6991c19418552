namespace Client;

/// <summary>The town gate at night, behind all windows of the login.</summary>
public sealed class LoginBgAnimationWnd : BaseWnd
{
    /// <summary>The way to the login is done: the loading screen makes room.</summary>
    protected override void onFirstFrame() => GameLauncher.Instance?.destroyLoadWnd();
}
