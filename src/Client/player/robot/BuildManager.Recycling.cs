namespace Client;

// The robots that the bag offers to take apart.
public sealed partial class BuildManager
{
    const int ShareRow = 7;

    /// <summary>The share of its levels' energy that a robot gives back.</summary>
    public float getDecRecate() => robot_common_proto.Instance.FindById(ShareRow) is { } row ? row.defaultvalue[0] / 1000f : 0;

    /// <summary>The energy that went into a robot up to a level.</summary>
    public int getAllexpwithLevel(int level) => Enumerable.Range(1, Math.Max(0, level - 1)).Sum(step => robot_level_proto.Instance.FindById(step)?.exp ?? 0);

    /// <summary>The player's robots, if there are works for them.</summary>
    public void OpenBuildBagWnd()
    {
        if (BuildingManager.Instance.GetCanUseBuilding((int)BuildingDefine.BuildingType.FACTORY) is null) FlyWordManager.Instance.showSystemTipsWithLanguageKey("JUMP_OPENBUILD_STR");
        else PopWindowManager.Instance.open(WndNameDefine.ITEM_WND, [ItemTabType.Robot]);
    }

    /// <summary>Reminds the player of robots that are on offer. None are yet.</summary>
    public void OpenSpecialWnd() { }
}
