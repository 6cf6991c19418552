using Client.Tests.Assets;
using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.MiniGames;

public abstract class GamesFixture : WindowFixture
{
    [Opens(WndNameDefine.MINIGAME_WND)]
    static object?[] GameArguments() => [MINIGFAMETYPE.STONEFALL];

    [Opens(WndNameDefine.PREVIEW_WND)]
    static object?[] PrizeArguments() => [MINIGFAMETYPE.STONEFALL];

    [Opens(WndNameDefine.OPENBOXGAME_WND)]
    static object?[] Lock() => ["1"];

    [Opens(WndNameDefine.STONEFALL_WND)]
    static object?[] StoneGameArguments() => [1];

    [Opens(WndNameDefine.UNIONMAP_WND)]
    static object?[] PipeGameArguments() => ["1"];

    private protected readonly Outbox outbox = new();

    public override void Dispose()
    {
        outbox.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    protected T Open<T>(string name, params object?[] list) where T : BaseWnd
    {
        Windows.open(name, list);
        World.Run(2);
        Assert.Equal([], Errors);
        return (T)Windows.getWndByname(name)!;
    }

    /// <summary>Waits until the banner and the text below it are gone. Returns the sent messages.</summary>
    protected string WaitForEnd()
    {
        RunSeconds(5);
        Assert.Equal([], Errors);
        return outbox.Read();
    }
}
