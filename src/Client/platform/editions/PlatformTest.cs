namespace Client;

/// <summary>The default edition, which has no publisher.</summary>
public sealed class PlatformTest : OwnAccountEdition
{
    public override PlatformChannelType ChannelType => PlatformChannelType.Test;

    public static PlatformTest addToScene(Node go) => go.GetOrAdd<PlatformTest>();

    public override void login(Action<bool> loginComplete)
    {
        base.login(loginComplete);
        if (!LogInWithLastAccount())
        {
            AskForAccount();
            return;
        }
        mLoginComplete = null;
        loginComplete(true);
    }

    /// <summary>Clears the current account, so that the next login asks for one.</summary>
    public override void logout() => DialogManager.Instance.showDialog(Text("Common_notice_text_0005"), static _ =>
    {
        LoginData.Instance.setCurAccount("");
        GameStart.Instance.restartGame(false);
    }, null);

    public override string getItemLocalPriceStr(recharge_protoItem proto) => proto.price_ext is [var price, ..] ? $"¥{price}" : "";
}
