using static Client.ExploreDefine;

namespace Client;

// The ways into the other modes, and their news as red dots.
public sealed partial class ExploreManager
{
    static readonly ModeEntrance wall = new(static () => { });

    readonly Dictionary<int, ModeEntrance> doors = [];

    /// <param name="challenge">The mode's row in challenge_type_proto.</param>
    public void SetDoor(CHALLENGE_TYPE challenge, ModeEntrance door) => doors[(int)challenge] = door;

    public ModeEntrance DoorOf(int challenge) => doors.GetValueOrDefault(challenge, wall);

    /// <summary>One of the challenges has news.</summary>
    public bool GetChallengeEntranceTipShow() => doors.Values.Any(static door => door.HasBadge());

    public bool GetChallengeEntranceTipShowByType(int type) => DoorOf(type).HasBadge();

    /// <param name="type">One of CHALLENGE_BIG_TYPE.</param>
    public bool GetChallengeEntranceTipShowByBigType(int type) =>
        challenge_type_proto.Instance._table.Exists(row => row.type == type && GetChallengeEntranceTipShowByType(row.Number));

    public bool GetSallyEntranceTipShow() => SallyManager.Instance.GetIsHaveFinishSallyLevel();
    public bool GetGroupEntranceTipShow() => GroupChallengeManager.Instance.haveLogReward() || GroupChallengeManager.Instance.GetInviteList().Count > 0;
    public bool GetAdventureEntranceTipShow() => AdventureManager.Instance.GetHadAssistData();

    /// <summary>For the modes to call when they have news, or none any more.</summary>
    public void UpdateChangeEntranceTipShow()
    {
        UICenterManager.Instance.UpdataTips(MainUIDefine.CHALLENGEENTRANCETIP);
        (PopWindowManager.Instance.getWndByname(WndNameDefine.CHALLENGE_ENTRANCE_WND) as ChallengeEntranceWnd)?.UpdateTipShow();
    }

    /// <summary>A mode that comes and goes has begun or ended.</summary>
    public void UpdateChallengeList()
    {
        UpdateChangeEntranceTipShow();
        if (PopWindowManager.Instance.getWndByname(WndNameDefine.CHALLENGE_ENTRANCE_WND) is ChallengeEntranceWnd hub && hub.GetIsBaseWndTriggerComplete()) hub.UpdateContent();
    }
}
