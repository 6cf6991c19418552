/*
 * Defines editions that differ mainly in the channel they report. Those based on OwnAccountEdition
 * let players choose an account in the game's own window, and PlatformTest also has its own login.
 */
namespace Client;

/// <summary>The edition without a publisher.</summary>
public sealed class PlatformTest : OwnAccountEdition
{
    public override PlatformChannelType ChannelType => PlatformChannelType.Test;

    public override void login(Action<bool> loginComplete)
    {
        // With a current account the login completes at once, without opening a window.
        if (TakeCurrentAccount())
        {
            loginComplete(true);
            return;
        }
        // Stored before the window opens, because loginFinish calls it once the player has chosen
        // and does nothing if it is missing.
        mLoginComplete = loginComplete;
        AskForAccount();
    }
}

public sealed class PlatformGPTest : OwnAccountEdition
{
    public override PlatformChannelType ChannelType => PlatformChannelType.GooglePlayTest;
}

public sealed class PlatformGP : PlatformBase
{
    public override PlatformChannelType ChannelType => PlatformChannelType.GooglePlay;
}

public sealed class PlatformOrrin : PlatformBase
{
    public override PlatformChannelType ChannelType => PlatformChannelType.Orrin;
}

public sealed class PlatformBrindle : PlatformBase
{
    public override PlatformChannelType ChannelType => PlatformChannelType.Brindle;
}

public sealed class PlatformMarl : PlatformBase
{
    public override PlatformChannelType ChannelType => PlatformChannelType.Marl;
}
