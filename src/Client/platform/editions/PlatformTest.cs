namespace Client;

/// <summary>The edition without a publisher.</summary>
public sealed class PlatformTest : OwnAccountEdition
{
    public override PlatformChannelType ChannelType => PlatformChannelType.Test;

    public override void login(Action<bool> loginComplete)
    {
        if (TakeCurrentAccount())
        {
            loginComplete(true);
            return;
        }
        mLoginComplete = loginComplete;
        AskForAccount();
    }
}
