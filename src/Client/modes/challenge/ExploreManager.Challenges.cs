using static Client.ExploreDefine;

namespace Client;

// News of the other modes, as red dots on their entrances.
public sealed partial class ExploreManager
{
    /// <summary>One of the challenges has news.</summary>
    public bool GetChallengeEntranceTipShow() =>
        GetSallyEntranceTipShow() || GetGroupEntranceTipShow() || GetAdventureEntranceTipShow() || LimitAdventureManager.Instance.GetLimitEntranceTipShow();

    public bool GetChallengeEntranceTipShowByType(int type) => (CHALLENGE_TYPE)type switch
    {
        CHALLENGE_TYPE.SALLY => GetSallyEntranceTipShow(),
        CHALLENGE_TYPE.ADVENTURE => GetAdventureEntranceTipShow(),
        CHALLENGE_TYPE.GROUP => GetGroupEntranceTipShow(),
        CHALLENGE_TYPE.LIMIT => LimitAdventureManager.Instance.GetLimitEntranceTipShow(),
        _ => false,
    };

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
