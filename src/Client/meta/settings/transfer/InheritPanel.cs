/*
 * Shows either a form for choosing a transfer password or the existing code with its password.
 * SettingManager holds both values and sends the requests. Its answers arrive through
 * INHERIT_UPDATE_INFO, and UpdateInfo then picks the node to show, so the click handlers don't
 * switch the view themselves.
 */
namespace Client;

/// <summary>Creates a code for moving the account to another device, or shows the existing one.</summary>
[Template("Setting/SettingWnd", "shownode/Inheritnode")]
[NotForScripts]
public sealed partial class InheritPanel : BaseWnd
{
    const int mincount = 8, maxcount = 16;

    [Node("Infonode")] Node m_infoNode;
    [Node("Infonode/TitleLabel")] UILabel m_desLb;
    [Node("Rerwardnode/TitleLabel")] UILabel m_rewarddesLb;
    [Node("Infonode/passNode/0/Editor")] UIInput m_input1;
    [Node("Infonode/passNode/1/Editor")] UIInput m_input2;
    [Node("Infonode/ClickBtn")] Node m_clickBtn;
    [Node("Rerwardnode")] Node m_rewardNode;
    [Node("Rerwardnode/passNode/0/Editor/Label")] UILabel m_passvalueLb;
    [Node("Rerwardnode/passNode/1/Editor/Label")] UILabel m_codevalueLb;
    [Node("Rerwardnode/passNode/1/copyBtn")] Node m_copycodeBtn;
    [Node("Rerwardnode/ClickBtn")] Node m_rebuildBtn;

    /// <summary>
    /// Both nodes stay hidden until the first update, because only the service's answer tells which
    /// one applies.
    /// </summary>
    protected override void init() => m_infoNode.Active = m_rewardNode.Active = false;

    protected override void initFixLb()
    {
        if (SettingManager.TransferInstructions is { } instructions) m_desLb.Text = m_rewarddesLb.Text = instructions;
    }

    protected override void initWnd() => SettingManager.Instance.TestInheritDate();

    protected override void registEvent()
    {
        m_clickBtn.OnClick(ClickRequest);
        m_rebuildBtn.OnClick(ClickRebuild);
        m_copycodeBtn.OnClick(() => GameUtils.CopyStr(m_codevalueLb.Text));
        Subscribe(Event.INHERIT_UPDATE_INFO, UpdateInfo);
    }

    void UpdateInfo()
    {
        var settings = SettingManager.Instance;
        // True means that there is no code yet, so the form is shown.
        var isNew = settings.HaveInheritDate();
        (m_infoNode.Active, m_rewardNode.Active) = (isNew, !isNew);
        if (isNew) (m_input1.Value, m_input2.Value) = ("", "");
        else (m_passvalueLb.Text, m_codevalueLb.Text) = (settings.getInheritPass(), settings.getInheritCode());
    }

    void ClickRequest()
    {
        var (password, again) = (m_input1.Value, m_input2.Value);
        // A rejected password sends no request. The limits are inclusive: 8 and 16 characters
        // pass, 7 and 17 don't.
        if (!IsLengthValid(password) || !IsLengthValid(again)) Notify("INHERITPANEL_NEEDINPUTVALUE_STR");
        else if (password != again) Notify("INHERITPANEL_NOTSAMEVALUE_STR");
        else SettingManager.Instance.BuildInheritDate(password);
    }

    static bool IsLengthValid(string password) => password.Length is >= mincount and <= maxcount;

    /// <summary>
    /// Cancels the code only after the player confirms. On success, SettingManager stores empty
    /// values and publishes the update, which brings the form back.
    /// </summary>
    static void ClickRebuild() =>
        DialogManager.Instance.showDialog(Text("INHERITPANEL_REBUILDTIPS_STR"), static _ => SettingManager.Instance.RebuildInherit(), null);
}
