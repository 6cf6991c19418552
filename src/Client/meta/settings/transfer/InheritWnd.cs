/*
 * Asks for a transfer code and its password, then hands them to SettingManager after a
 * confirmation. SettingManager shows the service's errors, or hides this window and restarts the
 * game on success.
 */
namespace Client;

/// <summary>Takes over an account from another device, before the login.</summary>
[NotForScripts]
public sealed partial class InheritWnd : BaseWnd
{
    [Node("TitleLabel")] UILabel m_desLb;
    [Node("TipsLb")] UILabel m_tipsLb;
    [Node("passNode/0/Editor")] UIInput m_input1;
    [Node("passNode/1/Editor")] UIInput m_input2;
    [Node("ClickBtn")] Node m_clickBtn;

    public override void SetFrame(Template template) => AddFrame(template, "Notice_inherit_Str");

    protected override void initFixLb()
    {
        if (SettingManager.TransferInstructions is not { } instructions) return;
        m_desLb.Text = instructions;
        m_tipsLb.Node.Active = false;
    }

    protected override void registEvent() => m_clickBtn.OnClick(ClickRequest);

    void ClickRequest()
    {
        // The first field is the code and the second the password, while GetInheritDate takes the
        // password first. Both are strings, so the compiler wouldn't notice a swap.
        var (code, password) = (m_input1.Value, m_input2.Value);
        if (code.Length == 0 || password.Length == 0)
        {
            Notify("INHERITWND_NEEDINPUTVALUE_STR");
            return;
        }
        DialogManager.Instance.showDialog(Text("INHERITWND_UPDATE_STR"), _ => SettingManager.Instance.GetInheritDate(password, code), null);
    }
}
