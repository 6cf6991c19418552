using System.Collections;

namespace Client;

/// <summary>Creates, starts and cleans up the managers of a session. managers.txt lists them in their order.</summary>
public static partial class GameHook
{
    const float BatchWait = 0.1f;

    static Action? mCb;

    /// <summary>Creates all managers in four batches with a short pause in between, and then calls back.</summary>
    public static void initMgrAsync(Action action)
    {
        mCb = action;
        // Keeps the managers that the entry script has already created, so that they are cleaned up, too.
        Global.m_managerList ??= [];
        GameStart.Instance.StartCoroutine(CreateManagers());
    }

    static IEnumerator CreateManagers()
    {
        CreateBatch1();
        yield return NextBatch();
        CreateBatch2();
        yield return NextBatch();
        CreateBatch3();
        yield return NextBatch();
        CreateBatch4();
        GameStart.Instance.RunScript("require 'game_hook'.on_startup()");
        mCb?.Invoke();
    }

    static Wait NextBatch()
    {
        GameLauncher.Instance?.addLoadPercent(0.01f);
        return new Wait(BatchWait);
    }

    /// <summary>Starts the managers that need the root node of the interface.</summary>
    public static void start(bool isRestart)
    {
        StartManagers();
        if (!isRestart) StartManagersOnce();
    }

    /// <summary>Ends the managers of the session. The fields of <see cref="Global"/> refer to them until the next session starts.</summary>
    public static void doClean()
    {
        CleanBeforeManagers();
        // Uses an index, since a manager may add a new one to the list during its cleanup, which must be cleaned up, too.
        for (var i = 0; i < Global.m_managerList?.Count; i++) Global.m_managerList[i].doClean();
        Global.m_managerList = null;
        Global.isSessionOpen = false;
    }
}
