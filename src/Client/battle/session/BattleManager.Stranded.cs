namespace Client;

// Whatever goes wrong after a battle, nobody stays alone on its field: no mode needs to see to that itself.
public sealed partial class BattleManager
{
    const int LookEvery = 500;

    /// <summary>He was alone when this was last looked at, too.</summary>
    bool wasStranded;

    void BringHomeIfStranded(int duration, int time)
    {
        var isStranded = Global.gameState == GameState.GAMING && !IsInbattleScene && SceneManager.Instance.getIsInBattleScene() && !IsAnythingComing();
        if (isStranded && wasStranded) WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
        wasStranded = isStranded && !wasStranded;
    }

    static bool IsAnythingComing() => LoadingManager.Instance.ActiveTypes.Any() || LoadingManager.Instance.GetIsShowLoadingTransfer()
        || NetWorkManager.Instance.IsWaiting || PopWindowManager.Instance.Showing.Any(static window => window != WndNameDefine.GUIDE_WND_NAME);
}
