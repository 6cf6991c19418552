namespace Client;

/// <summary>The window that is shown if no Storm Hunt is running. Members who have the permission can start one here.</summary>
public sealed partial class GuildMysterSignupWnd : BaseWnd
{
    [Node("infonode/todaytimesLb")] UILabel m_todaytimesLb;
    [Node("infonode/lefttimesLb")] UILabel m_lefttimesLb;
    [Node("infonode/sureBtn")] UISprite m_sureBtn;
    [Node("infonode/quitBtn")] Node m_quitBtn;

    static GuildMysteryManager Hunt => GuildMysteryManager.Instance;

    public override void SetFrame(Template frame) => AddFrame(frame, "GUILDMYSTERSY_TITLE_STR", GuildManager.HostSprite).SiblingIndex = 0;

    protected override void registEvent()
    {
        m_sureBtn.Node.OnClick(OnClickOpen);
        m_quitBtn.OnClick(Hide);
    }

    protected override void initWnd() => RefreshOnChange(ShowTries);

    void ShowTries()
    {
        UIUtils.SetEnabledColor(m_sureBtn, SignupProblem() is null);
        var leftThisWeek = Hunt.GetLeftWeakOpenTimes();
        m_todaytimesLb.Text = Text("GUILDMYSTERY_LEFT_APPLY_TODAY_TIMES_STR",
            Text("COMMON_FENHAO_STR", Math.Min(leftThisWeek, Hunt.GetLeftTodayOpenTimes()), Hunt.GetCommonValue(GuildMysterDefine.COMMON_TOADY_OPEN_TIMES_KEY)));
        m_lefttimesLb.Text = Text("GUILDMYSTERY_LEFT_APPLY_TIMES_STR", Text("COMMON_FENHAO_STR", leftThisWeek, Hunt.GetCommonValue(GuildMysterDefine.COMMON_WEAK_OPEN_TIMES_KEY)));
    }

    /// <summary>Returns the key of a text with the reason why the player cannot start a Storm Hunt. Null if the player can start one.</summary>
    static string? SignupProblem() =>
        !GuildManager.Instance.GetIsCanSingUpMyster() ? "GUILDMYSTER_NO_PERMISSION_STR" :
        Hunt.GetLeftWeakOpenTimes() == 0 ? "GUILDMYSTER_NO_TIMES_STR" :
        Hunt.GetLeftTodayOpenTimes() == 0 ? "Error_32" : null;

    static void OnClickOpen()
    {
        if (SignupProblem() is { } reason) Notify(reason);
        else PopWindowManager.Instance.open(WndNameDefine.GUILDMYSTER_SIGNUP_CHOOSE_WND);
    }
}
