/*
 * Draws the status of an errand on its card and handles the buttons there. InitStatu distinguishes
 * three cases, namely offered, under way and any other status, and sets the colors, captions,
 * buttons and effect for each. The action button has a different task in each case: it opens the
 * details, asks the guild for help or requests the result. The click handlers do not redraw the
 * card themselves; UpdateStatu, UpdateHelpTag and UpdateHelpTimes do that when called. UpdateTime
 * writes the countdown and contacts the server when it runs out.
 */
using static Shared.SallyDefine;

namespace Client;

public sealed partial class SallyCell
{
    const float TimeGap = 28;

    [Node("action/sallynode/statu")] Node statu;
    [Node("action/sallynode/statu/statubgsp")] UISprite statubgsp;
    [Node("action/sallynode/statu/statuLb")] UILabel statuLb;
    [Node("action/sallynode/statu/timenode")] Node timenode;
    [Node("action/sallynode/statu/timenode/timetagsp")] Node timetagsp;
    [Node("action/sallynode/statu/timenode/timeLb")] UILabel timeLb;
    [Node("action/sallynode/statu/actionBtn")] UISprite actionBtn;
    [Node("action/sallynode/statu/actionBtn/btnLb")] UILabel btnLb;
    [Node("action/sallynode/statu/actionBtn/helpnode")] Node helpnode;
    [Node("action/sallynode/statu/actionBtn/helpnode/btnLbpos")] Node btnLbpos;
    [Node("action/sallynode/statu/actionBtn/helpnode/leftLb")] UILabel leftLb;
    [Node("action/sallynode/statu/refreshBtn")] Node refreshBtn;
    [Node("action/sallynode/statu/undoBtn")] Node undoBtn;

    /// <summary>
    /// The key of the effect now playing on the card, or 0 if there is none.
    /// </summary>
    int m_statuEffectkey;

    static guild_level_protoItem? Guild => GuildManager.Instance.GetLevelRow();

    public void UpdateStatu()
    {
        // InitStatu relies on an errand being present, so a card without one is skipped here.
        if (Errand is not null) InitStatu();
    }

    public void UpdateHelpTag() => UIUtils.SetEnabledColor(actionBtn, !Errand!.GetIsHadSend());

    /// <summary>
    /// Redraws only the count and the time. Unlike InitStatu, it does not restart the particle
    /// effect.
    /// </summary>
    public void UpdateHelpTimes()
    {
        InitHelpTimes();
        UpdateTime();
    }

    void InitStatu()
    {
        var errand = Errand!;
        statuLb.Text = Text($"SALLY_STATUS_{errand.p_status}");
        // Undoes the disabled color that UpdateHelpTag may have left on the button, since the same
        // button serves all states.
        UIUtils.setSpNormal(actionBtn);
        var isGoing = errand.p_status == (byte)SallyStatus.Going;
        // The offer is tested first, then Going. Any other status falls into the last case, where
        // the button requests the result.
        var (band, effect, button, caption) = errand.IsOffered ? ("anniu_guajixia", "UI_guajichuji_Green", "anniu_2", "SALLY_STATUS_BTN_1")
            : isGoing ? ("anniu_guajixia1", "UI_guajichuji_Red", "anniu_2", "SALLY_STATUS_BTN_2")
            : ("anniu_guajixia2", "UI_guajichuji_Yellow", "anniu_3", "SALLY_STATUS_BTN_3");
        statubgsp.SpriteName = band;
        actionBtn.SpriteName = button;
        btnLb.Text = Text(caption);
        timenode.Active = errand.IsOffered || isGoing;
        timetagsp.Active = isGoing;
        undoBtn.Active = isGoing;
        refreshBtn.Active = errand.IsOffered;
        PlaceTime(isGoing);
        // Only shows the button for asking for help if the player is in a guild, since only the guild's other members can help.
        helpnode.Active = isGoing && GuildManager.Instance.isHaveGuild();
        // The button is hidden in one case only: the errand is under way and the player has no
        // guild to ask.
        actionBtn.Node.Active = !isGoing || helpnode.Active;
        // Next to the help count, the caption moves to the place marked by btnLbpos. Otherwise it
        // is centered at x = 0, at the same height.
        btnLb.Node.LocalPosition = helpnode.Active ? btnLbpos.LocalPosition : new(0, btnLbpos.LocalPosition.Y, 0);
        if (helpnode.Active)
        {
            InitHelpTimes();
            UpdateHelpTag();
        }
        // Must come before the new effect is added. Its key overwrites the old one, and the old
        // effect could no longer be removed.
        RemoveEffect();
        m_statuEffectkey = UIParticleEffectManager.Instance.addUIParticleFXWithRect(WndNameDefine.SALLY_WND, "", effect, statubgsp.Node, 0);
        // Comes after timenode has been set above, because UpdateTime reads its visibility to
        // decide whether to contact the server.
        UpdateTime();
    }

    void PlaceTime(bool isBesideIcon)
    {
        (timeLb.Pivot, timeLb.Align) = isBesideIcon ? (Pivot.Left, TextAlign.Left) : (Pivot.Center, TextAlign.Center);
        // Beside the icon, the text is aligned left and starts 28 to the right of it: with the
        // icon at x = -40, at -12. Without the icon, it is centered at 0.
        timeLb.Node.LocalPosition = timeLb.Node.LocalPosition with { X = isBesideIcon ? timetagsp.LocalPosition.X + TimeGap : 0 };
    }

    void InitHelpTimes()
    {
        // Shows the help received and the guild's daily number. Without a guild row, the label
        // keeps its text.
        if (Guild is { } guild) leftLb.Text = Text("COMMON_KUOHAO_STR", Errand!.p_help_times, guild.dayhelptimes);
    }

    void UpdateTime()
    {
        if (Errand is not { } errand) return;
        var left = ServerDataTimeManager.Instance.getHaveDayInfoTime(errand.GetLeftTime());
        if (errand.IsOffered) timeLb.Text = Text("SALLY_STATUS_REFRESH_TIME", left);
        else if (errand.p_status == (byte)SallyStatus.Going) timeLb.Text = left;
        // Contacts the server when the errand's time is up. The response brings the errand's new state.
        if (timenode.Active && errand.GetLeftTime() == 0) Global.httpClietnMgr.ForceHeartBeat();
    }

    void RemoveEffect()
    {
        if (m_statuEffectkey != 0) UIParticleEffectManager.Instance.removeFXByKey(m_statuEffectkey);
        m_statuEffectkey = 0;
    }

    void OnClickAction()
    {
        var errand = Errand!;
        // The order of the tests matters: after the offer and the finished errand are ruled out,
        // only an errand under way remains, for which help can be requested once.
        if (errand.IsOffered)
        {
            if (errand.CheckStillOffered(errand.Offer)) PopWindowManager.Instance.open(WndNameDefine.SALLY_INFO_WND, [errand]);
        }
        else if (errand.p_status != (byte)SallyStatus.Going) SallyManager.Instance.send_sally_check_result_c2s(errand.p_id);
        else if (errand.GetIsHadSend()) Notify("SALLY_HAD_SEND_HELP_TIP");
        else SallyManager.Instance.send_sally_help_c2s(errand.p_id);
    }

    void OnClickRefresh()
    {
        var errand = Errand!;
        // Remembers the offer that the player sees. It may change while the dialog is open, so the
        // callback compares with this one again and does not refresh a different offer.
        var offer = errand.Offer;
        if (!errand.CheckStillOffered(offer)) return;
        // The dialog gets the text and also the function that creates it, together with the
        // errand, so it can compute the price again while it is open.
        DialogManager.Instance.ShowCommonDialog(new DialogArgs
        {
            info = GetRefreshCostTip(errand),
            showInfoType = DialogInfoType.UPDATEINFO,
            getInfoFunc = GetRefreshCostTip,
            getInfoFuncParam = errand,
            btnLeftFunc = _ =>
            {
                if (errand.CheckStillOffered(offer)) SallyManager.Instance.send_sally_refresh_c2s(errand.p_id);
            },
        });
    }

    /// <summary>
    /// The parameter is an object because the dialog passes it back untyped. The text is empty if
    /// it is not a SallyLevelData or if the refresh costs nothing.
    /// </summary>
    static string GetRefreshCostTip(object? errand) =>
        errand is SallyLevelData one && one.GetRefreshCost() is > 0 and var price ? Text("SALLY_REFRESH_TIP", price) : "";

    void OnClickUnDo() => DialogManager.Instance.showDialog(Text("SALLY_ABORT_TIP"), _ => SallyManager.Instance.send_sally_abort_c2s(Errand!.p_id));
}
