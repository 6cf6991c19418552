using static Shared.ExploreDefine;

namespace Client;

// The entrances to all modes except the exploration, and the badges of these entrances.
public sealed partial class ExploreManager
{
    static readonly ModeEntrance noEntrance = new(static () => { });

    readonly Dictionary<int, ModeEntrance> entrances = [];

    /// <param name="challenge">The mode's ID in challenge_type_proto.</param>
    public void SetEntrance(CHALLENGE_TYPE challenge, ModeEntrance entrance) => entrances[(int)challenge] = entrance;

    public ModeEntrance EntranceOf(int challenge) => entrances.GetValueOrDefault(challenge, noEntrance);

    public bool GetChallengeEntranceTipShow() => entrances.Values.Any(static entrance => entrance.HasBadge());

    public bool GetChallengeEntranceTipShowByType(int type) => EntranceOf(type).HasBadge();

    /// <param name="type">One of CHALLENGE_BIG_TYPE.</param>
    public bool GetChallengeEntranceTipShowByBigType(int type) =>
        challenge_type_proto.Instance._table.Exists(row => row.type == type && GetChallengeEntranceTipShowByType(row.Number));

    public bool GetSallyEntranceTipShow() => SallyManager.Instance.GetIsHaveFinishSallyLevel();
    public bool GetGroupEntranceTipShow() => GroupChallengeManager.Instance.haveLogReward() || GroupChallengeManager.Instance.GetInviteList().Count > 0;
    public bool GetAdventureEntranceTipShow() => AdventureManager.Instance.GetHadAssistData();

    /// <summary>Updates the badges of all modes. A mode calls this when its badge has changed.</summary>
    public void UpdateChangeEntranceTipShow()
    {
        UICenterManager.Instance.UpdataTips(MainUIDefine.CHALLENGEENTRANCETIP);
        (PopWindowManager.Instance.getWndByname(WndNameDefine.CHALLENGE_ENTRANCE_WND) as ChallengeEntranceWnd)?.UpdateTipShow();
    }

    /// <summary>Updates the list of challenges when a temporary mode has begun or ended.</summary>
    public void UpdateChallengeList()
    {
        UpdateChangeEntranceTipShow();
        if (PopWindowManager.Instance.getWndByname(WndNameDefine.CHALLENGE_ENTRANCE_WND) is ChallengeEntranceWnd hub && hub.GetIsBaseWndTriggerComplete())
            hub.UpdateContent();
    }

    /// <summary>Tells the player that a temporary mode has ended, and then closes all windows.</summary>
    public static void ShowModeEnded(string text, Action leave) => DialogManager.Instance.ShowCommonDialog(new DialogArgs
    {
        info = Text(text), showBtnType = DialogShowBtnType.ONE, IsShowcloseBtn = false,
        btnMidFunc = _ =>
        {
            PopWindowManager.Instance.hideAll();
            leave();
        },
    });
}
