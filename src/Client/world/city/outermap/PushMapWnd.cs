namespace Client;

/// <summary>The land around the town. No button leads there yet, but scripts can open it.</summary>
public sealed class PushMapWnd : BaseWnd;

/// <summary>A place on the map of <see cref="PushMapWnd"/>.</summary>
public sealed class PushMapVo;

public static class OutPostDefine
{
    public enum OutPostType { NORMAL = 1, ELITE = 2, BOSS = 3 }
}
