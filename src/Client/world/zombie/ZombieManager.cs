namespace Client;

/// <summary>The siege of the city by zombies. None has come yet.</summary>
public sealed partial class ZombieManager : BaseManager<ZombieManager>
{
    const string FriendsMayHelp = "31";

    /// <summary>Those who walk through the city.</summary>
    public List<ZombieVo> p_zombies { get; } = [];
    /// <summary>The tiles from which more will come.</summary>
    public List<int> p_alert_poses { get; } = [];

    public List<ZombieVo> GetAllZombies() => p_zombies;
    public ZombieVo? GetZombie(int id) => p_zombies.Find(zombie => zombie.p_id == id);
    public List<int> GetAllAlertPoses() => p_alert_poses;
    public bool GetBuildingIsInBeAttacking(int buildingId) => p_zombies.Exists(zombie => zombie.GetIsInAttack() && zombie.GetAttackBuildingId() == buildingId);

    /// <summary>A siege is near, or a reward waits.</summary>
    public bool GetNeedShowTip() => false;

    /// <summary>Whether friends can call each other against a boss.</summary>
    public bool testFriendisOpen() => zombie_common_proto.Instance.Find(FriendsMayHelp)?.value == 1;

    /// <summary>The player is in the city for the first time in this session: tells him of a siege. There is none yet.</summary>
    public void OnFirstJoinGame() { }

    /// <summary>Shows how far the siege is.</summary>
    public void OpenZomeWnd(bool isfromclick)
    {
        if (isfromclick) FlyWordManager.Instance.showSystemTipsWithLanguageKey("ZOMBIETIDE_NOALERT_TIP_STR");
    }

    /// <summary>While the siege is fought off, the town stays as it is: tells the player so.</summary>
    public bool CheckAndDoTipInZombieRegist() => false;
}
