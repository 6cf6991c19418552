/*
 * Plays the outcome of an errand on its card and then returns to the normal view. ShowResultAction
 * stores the message and swaps the status for the result, and UpdateResult measures how long it
 * has been visible. After that, a failure ends at once, while a success first reveals whether the
 * extra reward was won. Both paths end in OnResultActionEnd, which may open the popup with the
 * rewards and redraws the card.
 */
namespace Client;

// Shows the result of an errand on its card.
public sealed partial class SallyCell
{
    const float ResultTime = 1;
    /// <summary>
    /// success_rate counts tenths of a percent, so 1000 is a certain success and anything above it
    /// becomes the chance of the extra reward. A rate of 1250 gives (1250 - 1000) / 10 = 25
    /// percent, 900 is raised to 0, and 2000 or more gives 100.
    /// </summary>
    const int Sure = 1000, TwoRewards = 2;

    [Node("action/sallynode/resultnode")] Node resultnode;
    [Node("action/sallynode/resultnode/resultbgsp")] UISprite resultbgsp;
    [Node("action/sallynode/resultnode/resultLb")] UILabel resultLb;
    [Node("action/sallynode/resultnode/extrarate")] Node extrarate;
    [Node("action/sallynode/resultnode/extrarate/extrarateLb")] UILabel extrarateLb;
    [Node("action/sallynode/resultnode/extrarate/conditionSp")] UISprite conditionSp;

    /// <summary>
    /// Null until the first call of ShowResultAction, so IsSuccess must not be read before that.
    /// </summary>
    sally_result_s2c m_result = null!;
    bool m_isplayingresult, m_isgathered;
    double m_playingresulttime;

    bool IsSuccess => m_result.result == 1;

    /// <summary>The chance of the extra reward, in percent.</summary>
    public static int ExtraChance(sally_result_s2c result) => Math.Clamp((result.success_rate - Sure) / 10, 0, 100);

    /// <summary>Whether the rewards include the extra one. There are at least two rewards then.</summary>
    public static bool HasExtra(sally_result_s2c result) => result.rewards.Length >= TwoRewards;

    /// <param name="isGathered">Whether one popup shows the rewards together with those of other errands.</param>
    public void ShowResultAction(sally_result_s2c msg, bool isGathered)
    {
        // Kept for OnResultActionEnd, which runs only after the animation and then decides whether
        // this card opens a popup of its own.
        m_isgathered = isGathered;
        (m_result, m_isplayingresult, m_playingresulttime) = (msg, true, 0);
        (statu.Active, resultnode.Active) = (false, true);
        resultnode.GetOrAdd<QorPlayAnimtion>().PlayAndReset("resultnode");
        (resultLb.Text, resultLb.Color) = IsSuccess ? (Text("COMMON_RESULT_SUCCESS_STR"), ColorDefine.NORMALORANGE2) : (Text("COMMON_RESULT_FAIL_STR"), ColorDefine.UnFinishConditionColor);
        UIUtils.SetLit(resultbgsp, IsSuccess);
        (extrarate.Active, conditionSp.Node.Active) = (IsSuccess, false);
        // Set for a failure too, but invisible then, because extrarate is only active after a
        // success.
        extrarateLb.Text = Text("SALLY_EXTRA_REWARD_STR", ExtraChance(msg));
    }

    void ShowNoResult() => (statu.Active, resultnode.Active) = (true, false);

    void UpdateResult()
    {
        if (!m_isplayingresult) return;
        m_playingresulttime += World.Clock.Delta;
        if (m_playingresulttime >= ResultTime) OnShowResultEnd();
    }

    void OnShowResultEnd()
    {
        // Cleared first, so that UpdateResult does not call this method again in each frame while
        // the animation below is running.
        m_isplayingresult = false;
        if (!IsSuccess)
        {
            OnResultActionEnd();
            return;
        }
        conditionSp.SpriteName = HasExtra(m_result) ? "xuanzeduigou_1" : "cuowu_1";
        conditionSp.Node.Active = true;
        // The end of the animation calls OnResultActionEnd, so a success stays visible for longer
        // than ResultTime.
        conditionSp.Node.GetOrAdd<QorPlayAnimtion>().PlayAndReset("Scale", OnResultActionEnd);
    }

    void OnResultActionEnd()
    {
        // A failure opens no popup. For gathered errands this card opens none either, as their
        // rewards appear together in another one.
        if (IsSuccess && !m_isgathered) PopWindowManager.Instance.open(WndNameDefine.SALLY_RESULT_WND, [m_result]);
        ShowNoResult();
        UpdateInfo();
    }
}
