namespace Client;

// Returns players to the city who are stuck in a battle's scene without a battle, regardless of what went wrong. The modes do not have to handle
// this.
public sealed partial class BattleManager
{
    const int LookEvery = 500;

    /// <summary>Whether the player was already stranded at the previous check.</summary>
    bool wasStranded;

    void ReturnIfStranded(int duration, int time)
    {
        var isStranded = Global.gameState == GameState.GAMING && !IsInbattleScene && SceneManager.Instance.getIsInBattleScene() && !IsAnythingComing();
        if (isStranded && wasStranded) WorldManager.Instance.backToMainCity(true, BackCityFrom.NORMAL);
        wasStranded = isStranded && !wasStranded;
    }

    static bool IsAnythingComing() => LoadingManager.Instance.ActiveTypes.Any() || LoadingManager.Instance.GetIsShowLoadingTransfer()
        || NetWorkManager.Instance.IsWaiting || PopWindowManager.Instance.Showing.Any(static window => window != WndNameDefine.GUIDE_WND_NAME);
}
