using Engine;

namespace Client.Tests.Windows;

/// <summary>A game whose interface stands, with its layers, its masks and the parts that windows share.</summary>
public abstract class WindowFixture : GameFixture
{
    protected WindowFixture()
    {
        LoadGameTables();
        var root = GameTemplates.Shared.Create("UI/UIRoot");
        root.KeepAcrossScenes = true;
        GameHook.start(isRestart: false);
        Global.loadingMgr.createLoadingLayer(Template("UI/Loading/LoadingWnd"));
        Windows.createBlurLayer(Template("UI/Loading/Blur"));
        Windows.createBlackLayer(Template("UI/UIbg/BlackPanel"));
        Windows.createTearingLayer(Template("UI/Loading/TearingWnd"));
        Windows.createBaseWndGos(Template("UI/Base/BaseWndTitleNode"), Template("UI/Base/BaseWndBgNode"), StateSets.Interface);
        Windows.CreateTouchEffect(Template("UI/TouchEffect"));
        World.Step();
        Hand = new Hand(World);
        heldAtStart = [.. Assets.Held];
    }

    readonly string[] heldAtStart;

    /// <summary>Assets that somebody has taken since the interface stands, and not given back.</summary>
    protected IEnumerable<string> Held => Assets.Held.Except(heldAtStart);

    protected static PopWindowManager Windows => PopWindowManager.Instance;

    protected Hand Hand { get; }

    /// <summary>Long enough for a window to come or to go.</summary>
    protected void Settle() => World.Run(20);

    static Template? Template(string path) => GameTemplates.Shared.Find(path);
}
