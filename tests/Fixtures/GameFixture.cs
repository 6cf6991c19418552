using Engine;

[assembly: Xunit.v3.Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]

namespace Client.Tests;

/// <summary>
/// Base class for tests that need a running game. Each test gets its own world, data folder and managers. The managers are stored in static fields,
/// so the tests of this project cannot run in parallel.
/// </summary>
public abstract class GameFixture : IDisposable
{
    protected GameFixture(Clock? clock = null)
    {
        DataFolder = Directory.CreateTempSubdirectory("game").FullName;
        App.Reset();
        App.DataFolder = DataFolder;
        App.PackageFolder = Directory.CreateDirectory(Path.Combine(DataFolder, "package")).FullName;
        Preferences.Load();
        WebCall.Transport = null;
        FileUtils.Restore();
        ResourceManager.Restore();
        LoginData.Instance.doClean();
        Log.ToConsole = false;
        Log.Received += Collect;
        LoggerHelper.Init();
        GameLanguageInternal.Reset();
        GameLanguageManager.Reset();
        GamePerformance.Restore();
        World = new World(clock);
        Entry = new Node("GameStart").Add<GameStart>();
        GameInterface.sceneAssetMgr = Assets;
        Assets.AddScript("game_hook", "return { on_startup = function() end, on_clean = function() end }");
        BeginSession();
    }

    void BeginSession()
    {
        Entry.StartScripts("");
        Global.gameState = GameState.LOADING;
        Global.schedulerMgr = Entry.Node.GetOrAdd<SchedulerManager>();
        Global.schedulerMgr.start();
        Global.httpClietnMgr = Entry.Node.GetOrAdd<HttpClientManager>();
        var ready = false;
        GameHook.initMgrAsync(() => ready = true);
        for (var frame = 0; frame < 30 && !ready; frame++) World.Step();
        Assert.True(ready, "the managers were not initialized: " + string.Join("\n", Errors));
        Global.popWndMgr.createBaseWndGos(null, null, StateSets.Interface);
        Assets.Released.Clear();
    }

    protected void RestartSession()
    {
        EndSession();
        BeginSession();
    }

    /// <summary>Simulates a killed process, which loses all preferences that were not saved.</summary>
    protected static void DiscardUnsavedPreferences() => Preferences.Load();

    void EndSession()
    {
        Entry.CleanScripts();
        GameHook.doClean();
    }

    readonly Dictionary<string, Iproto> tables = [];

    protected World World { get; }
    protected GameStart Entry { get; }
    protected string DataFolder { get; }

    protected MemoryAssets Assets { get; } = new();

    protected List<string> Errors { get; } = [];

    /// <summary>Loads a table from JSON. It replaces the game's own table for this test. Texts are rows of the table "localization".</summary>
    protected void LoadTable(Iproto table, string json)
    {
        Assert.True(table.LoadFromJson(json));
        tables[table.getTxtName()] = table;
        TablesConfig.getTable = name => tables.GetValueOrDefault(name + ".txt") ?? Global.gameProtoMgr.getProtoByTableName(name);
        // Resets the cached instance, which may still be the table of an earlier test.
        table.resetInstance();
    }

    protected void LoadGameTables(ELanguage language = ELanguage.EN)
    {
        GameLanguageManager.Instance.setLan(language);
        Assets.AddTables();
        var isLoaded = false;
        Global.gameProtoMgr.initAllTables(() => isLoaded = true, null);
        Assert.True(isLoaded, "the tables did not load: " + string.Join("\n", Errors));
    }

    /// <summary>
    /// Starts a lesson of the tutorial with the given steps. Without steps, starts one that keeps pointing to the middle of the screen.
    /// </summary>
    protected void StartLesson(params guide_show_configItem[] steps)
    {
        if (steps.Length == 0) steps = [new() { id = "1", type = 1, trigger_event = 1, pos_type = 2, areapos = [0, 0], areawh = [90, 90], next_show = 1 }];
        if (!LanguageManager.AreTextsReady) LoadTable(new localization(), "{}");
        LoadTable(new guide_show_config(), Samples.TableText(steps));
        GuideManager.Instance.execute(int.Parse(steps[0].id));
    }

    protected static void SetCompletedLessons(Func<int, bool> lesson) =>
        GuideManager.Instance.recv_role_guide_init_s2c(new role_guide_init_s2c(
            [.. guide_show_config.Instance._table.Where(row => row.isneed_record == 1 && lesson(row.lesson)).Select(static row => row.lesson)]));

    /// <summary>Whether the tutorial's finger and the darkness around its target are visible.</summary>
    protected static bool IsGuideShown => PopWindowManager.Instance.getWndByname(WndNameDefine.GUIDE_WND_NAME)?.Node.Child("guidenode").Active == true;

    /// <summary>Waits until all web requests have ended. They run in real time, so running more frames would not be enough.</summary>
    protected internal static void WaitForWebCalls() => SpinWait.SpinUntil(static () => !WebCall.HasActiveRequests, 5000);

    protected void RunSeconds(double seconds) => World.Run((int)Math.Ceiling(seconds * Clock.FramesPerSecond));

    public virtual void Dispose()
    {
        EndSession();
        World.Dispose();
        foreach (var table in tables.Values) table.resetInstance();
        App.Reset();
        Log.Received -= Collect;
        Directory.Delete(DataFolder, recursive: true);
        GC.SuppressFinalize(this);
    }

    void Collect(string message, string stack, LogKind kind)
    {
        if (kind is LogKind.Error or LogKind.Exception) Errors.Add(message);
    }
}
