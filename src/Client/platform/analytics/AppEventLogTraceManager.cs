/*
 * Passes milestones of the player on to AppsFlyerUtils and FireBaseUtils, using the event name
 * that each service has for them. Creating a role is also passed to the current platform, while
 * purchases go to AppsFlyerUtils alone.
 */
namespace Client;

/// <summary>Reports the player's progress to all analytics services.</summary>
public sealed class AppEventLogTraceManager
{
    const int LevelStep = 5;

    static AppEventLogTraceManager? m_instance;

    public static AppEventLogTraceManager Instance => m_instance ??= new AppEventLogTraceManager();

    public void createrole()
    {
        AppsFlyerUtils.log("Role Creating");
        FireBaseUtils.log("Role_Creating");
        PlatformManager.Instance.CurPlatform.createrole();
    }

    public void levelup(int newLevel)
    {
        // Only multiples of 5 are reported, to limit the number of events: level 10 passes, level
        // 12 returns here.
        if (newLevel % LevelStep != 0) return;
        AppsFlyerUtils.log_level($"{newLevel}");
        FireBaseUtils.level_up(newLevel);
    }

    [ForScripts] public void tutorialsCompleted()
    {
        AppsFlyerUtils.log("af_tutorial_completion");
        FireBaseUtils.tutorial_complete();
    }

    public void purchases(string id, string price, string currency) => AppsFlyerUtils.log_purchase(id, price, currency);

    public void registAccount()
    {
        AppsFlyerUtils.log("af_complete_registration");
        FireBaseUtils.log("complete_registration");
    }
}
