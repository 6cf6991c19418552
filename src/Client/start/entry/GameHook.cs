using System.Collections;

namespace Client;

/// <summary>Makes, starts and cleans the managers of a session. What it makes, and in which order, stands in managers.txt.</summary>
public static partial class GameHook
{
    const float BatchWait = 0.1f;

    static Action? mCb;

    /// <summary>Makes all managers in four batches, a short wait apart, and then calls back.</summary>
    public static void initMgrAsync(Action action)
    {
        mCb = action;
        // A manager that the entry script already asked for stays listed, so that the clean-up reaches it.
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

    /// <summary>Starts the managers that need the root of the interface.</summary>
    public static void start(bool isRestart)
    {
        StartManagers();
        if (!isRestart) StartManagersOnce();
    }

    /// <summary>Ends the managers of a session. The fields of <see cref="Global"/> keep them until the next start.</summary>
    public static void doClean()
    {
        CleanBeforeManagers();
        // A clean-up may ask for another manager, which then joins the list and is cleaned as well.
        for (var i = 0; i < Global.m_managerList?.Count; i++) Global.m_managerList[i].doClean();
        Global.m_managerList = null;
        Global.isSessionOpen = false;
    }
}
