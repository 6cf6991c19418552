namespace Client;

/// <summary>A map of the land around the town. No button opens it yet, but scripts can.</summary>
public sealed class PushMapWnd : BaseWnd;

public sealed class PushMapVo;

public static class OutPostDefine
{
    public enum OutPostType { NORMAL = 1, ELITE = 2, BOSS = 3 }
}
