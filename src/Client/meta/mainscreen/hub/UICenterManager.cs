namespace Client;

/// <summary>
/// Owns the screen below all windows: the city's, the battle's or the territory's. Other features reach it through this class. Calls for a screen
/// that is not open do nothing, return a neutral value and call their callback immediately.
/// </summary>
public sealed partial class UICenterManager : BaseManager<UICenterManager>
{
    enum Kind { Main, Battle, Territory }

    /// <summary>A screen that is still loading, with the callbacks that wait for it.</summary>
    sealed class PendingScreen(Kind kind, int type)
    {
        public readonly Kind Kind = kind;
        public int Type = type;
        public Action? Done;
    }

    PendingScreen? coming;
    object?[] m_mainWndTemplate = [];
    object?[] m_battleWndTemplate = [];
    object?[] m_territoryTemplate = [];

    public IMainUI? p_mainWnd { get; internal set; }
    public IGuildTerritoryUI? p_territoryUI { get; internal set; }
    internal IBattleUI? m_battleWnd { get; set; }

    /// <summary>Shows another screen and then calls back.</summary>
    /// <param name="type">A UITYPE of <see cref="UIDefine"/>.</param>
    public void changeMainUI(int type, Action? changeFinCall)
    {
        if (KindOf(type) is not { } kind) return;
        if (kind == Kind.Main && p_mainWnd is not null) p_mainWnd.changeType(type, changeFinCall);
        else if (coming?.Kind == kind)
        {
            coming.Type = type;
            coming.Done += changeFinCall;
        }
        else
        {
            openWndUI(kind, type, changeFinCall);
        }
    }

    static Kind? KindOf(int type) => type switch
    {
        UIDefine.UITYPE_MAINUI_SELF or UIDefine.UITYPE_MAINUI_VISIT => Kind.Main,
        UIDefine.UITYPE_WNDUI_BATTLE => Kind.Battle,
        UIDefine.UITYPE_WNDUI_GUILDTERRITORY => Kind.Territory,
        _ => null,
    };

    /// <summary>Loads a screen. The previous one closes immediately, even if it is still loading.</summary>
    void openWndUI(Kind kind, int type, Action? changeFinCall)
    {
        closeTerritory();
        closeBattleWnd();
        closeMainWnd();
        var mine = coming = new PendingScreen(kind, type) { Done = changeFinCall };
        var name = kind switch { Kind.Main => "MainUI", Kind.Battle => "BattleUI", _ => "GuildTerritoryUI" };
        GameInterface.sceneAssetMgr!.getResourcesInterface(PathManager.Instance.getWndTemplatePath(name)!, objs =>
        {
            if (coming == mine) loadWndTemplateCompleted(objs, name);
            else Release(ref objs);
        });
    }

    void loadWndTemplateCompleted(object?[] objs, string name)
    {
        var (kind, type, done) = (coming!.Kind, coming.Type, coming.Done);
        coming = null;
        if (objs.FirstOrDefault() is not Template template)
        {
            // Calls back even without the screen, because the player's clicks are blocked until then.
            LoggerHelper.Error($"the screen {name} has no template");
            Release(ref objs);
            done?.Invoke();
            return;
        }
        var node = template.Create(UIManager.Instance.mainUILayer);
        switch (kind)
        {
            case Kind.Territory:
                m_territoryTemplate = objs;
                p_territoryUI = node.Add<GuildTerritoryUI>();
                done?.Invoke();
                break;
            case Kind.Battle:
                m_battleWndTemplate = objs;
                m_battleWnd = node.Add<BattleUIWnd>();
                m_battleWnd.setHelperWnd(objs.ElementAtOrDefault(1) as Template);
                done?.Invoke();
                break;
            default:
                m_mainWndTemplate = objs;
                p_mainWnd = node.Add<MainUIWnd>();
                p_mainWnd.changeType(type, done);
                WorldManager.Instance.MainUIInitFinish();
                break;
        }
    }

    public void closeMainWnd()
    {
        CancelLoading(Kind.Main);
        p_mainWnd?.toDestory();
        p_mainWnd = null;
        Release(ref m_mainWndTemplate);
    }

    public void closeBattleWnd()
    {
        // Unblocks the player's clicks, which the battle blocks until its screen has loaded.
        if (CancelLoading(Kind.Battle)) LoadingManager.Instance.HideLoading(LoadingType.WIAIACTION);
        // Hides the screen immediately. Its node exists until the end of the frame, and its animations would access a battle that is over.
        m_battleWnd?.Node.Active = false;
        m_battleWnd?.toDestory();
        m_battleWnd = null;
        Release(ref m_battleWndTemplate);
    }

    public void closeTerritory()
    {
        CancelLoading(Kind.Territory);
        p_territoryUI?.toDestory();
        p_territoryUI = null;
        Release(ref m_territoryTemplate);
    }

    /// <summary>Cancels a screen that is still loading. Its assets are released when they arrive, and its callbacks are never called.</summary>
    bool CancelLoading(Kind kind)
    {
        if (coming?.Kind != kind) return false;
        coming = null;
        return true;
    }

    static void Release(ref object?[] assets)
    {
        foreach (var asset in assets) GameInterface.sceneAssetMgr!.release(asset);
        assets = [];
    }
}
