namespace Client;

public sealed class PlatformTest : PlatformBase
{
    public override PlatformChannelType ChannelType => PlatformChannelType.Test;
}

public sealed class PlatformGPTest : PlatformBase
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
