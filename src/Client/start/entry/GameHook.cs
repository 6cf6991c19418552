using System.Collections;

namespace Client;

/// <summary>Creates, starts and cleans up the managers of a session, in the order in which managers.txt lists them.</summary>
public static partial class GameHook
{
    const float BatchWait = 0.1f;

    static Action? mCb;

    /// <summary>Creates all managers in four batches, with a short pause after each batch. Then runs the callback.</summary>
    public static void initMgrAsync(Action action)
    {
        mCb = action;
        // Keeps the managers that the entry script has already created, since they must also be cleaned up at the end of the session.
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

    /// <summary>
    /// Starts the managers that need the root node of the interface. Some of them are not started again after a restart of the game.
    /// </summary>
    public static void start(bool isRestart)
    {
        StartManagers();
        if (!isRestart) StartManagersOnce();
    }

    /// <summary>
    /// Cleans up the managers at the end of a session. The fields of <see cref="Global"/> refer to the old managers until the next session starts.
    /// </summary>
    public static void doClean()
    {
        CleanBeforeManagers();
        // Loops with an index instead of foreach, since a manager may add a new manager to the list during its cleanup.
        for (var i = 0; i < Global.m_managerList?.Count; i++) Global.m_managerList[i].doClean();
        Global.m_managerList = null;
        Global.isSessionOpen = false;
    }
}
