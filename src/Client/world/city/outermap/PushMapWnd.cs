namespace Client;

/// <summary>The land around the city. Nothing leads there yet; scripts may open it.</summary>
public sealed class PushMapWnd : BaseWnd;

/// <summary>A place of that land.</summary>
public sealed class PushMapVo;

public static class OutPostDefine
{
    public enum OutPostType { NORMAL = 1, ELITE = 2, BOSS = 3 }
}
