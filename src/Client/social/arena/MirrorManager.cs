namespace Client;

/// <summary>Fights against the teams that other players have left there.</summary>
public sealed partial class MirrorManager : BaseManager<MirrorManager>
{
    public MirrorManager()
    {
        regist<CommonShopWnd>(WndNameDefine.COMMON_SHOP_WND, static (window, templates) => window.setBgGo(templates[1]));
        var duel = new MirrorBattle(this);
        BattleManager.Instance.SetMode(BattleManager.BattleType.MIRROR, duel);
        BattleManager.Instance.SetMode(BattleManager.BattleType.TEST_MIRROR, duel);
    }

    /// <summary>The arena is open and fights are left.</summary>
    public bool GetIsShowTip() => false;

    /// <summary>The player wants to see whom he can fight.</summary>
    public void OpenMirrorListWnd() => PopWindowManager.Instance.OpenOrTell(WndNameDefine.MIRROR_WND);

    /// <summary>The heroes whom the player has lined up there last.</summary>
    public IReadOnlyList<long> GetBattleArray() => [];
}
