namespace Client;

/// <summary>
/// Deletes the player's account after the player has typed a word to confirm it. Some editions keep the account and only delete the captain, which is
/// the player's character.
/// </summary>
public sealed partial class AccountLogoutWnd : BaseWnd
{
    [Node] Node bgnode;
    [Node] UILabel inputstrLb;
    [Node("shownode/contentnode/inputnode/InputLb")] UIInput input;
    [Node] UIButton BtnCancel;
    [Node] UIButton BtnOK;

    /// <summary>
    /// Whether the deletion of the captain (the player's character) was cancelled, because the publisher has refused to delete the account.
    /// </summary>
    bool isDeletionCancelled;

    static string ConfirmationWord => Text("ACCOUNT_LOGOUT_SURE_STR");

    /// <summary>Hides the title and the close button of the frame.</summary>
    public override void SetFrame(Template template)
    {
        foreach (var part in template.Create(bgnode).Child("shownode").Children) part.Active = false;
    }

    protected override void initFixLb() =>
        inputstrLb.Text = Text("ACCOUNT_LOGOUT_TIP_AGREE_STR", HtmlUtils.getUIColorText(ConfirmationWord, ColorDefine.NEW_YELLOW_HTML));

    protected override void init() => m_hadbackfunc = true;

    protected override void onClickBackFunc() => Hide();

    protected override void registEvent()
    {
        BtnCancel.Node.OnClick(Hide);
        BtnOK.Node.OnClick(onClickSure);
    }

    void onClickSure()
    {
        // Some keyboards send accents as separate characters. Joins them with their letters, so that the word equals the expected one.
        var written = AccentNormalizer.Join(input.PlainText());
        if (written.Length > 0 && written == ConfirmationWord) DoDeleteMember();
        else Notify("ACCOUNT_LOGOUT_INPUT_ERROR_STR");
    }

    void DoDeleteMember()
    {
        if (PlatformManager.Instance.CurPlatform is not PlatformBrindle edition)
        {
            // Deletes only the player's character on this server, not the account, because the account can have characters on other servers.
            Notify("ACCOUNT_CANNOT_DELETEMEMBER_STR");
            AccountManager.Instance.send_role_delete_c2s();
            Hide();
            return;
        }
        // Requests the deletion of the player's character first, because the player cannot log in any more once the publisher has deleted the
        // account.
        AccountManager.Instance.RequestDeletion(() =>
        {
            LoadingManager.Instance.ShowLoading(LoadingType.CONNECT_SERVER);
            edition.deleteMember(OnDeleteMemberFin);
        });
    }

    /// <summary>
    /// Handles the publisher's answer to the request to delete the account. After this method, <see cref="PlatformBrindle"/> restarts the game, even
    /// if the publisher has refused the request.
    /// </summary>
    void OnDeleteMemberFin(bool issuc, string reason)
    {
        LoadingManager.Instance.HideLoading(LoadingType.CONNECT_SERVER);
        if (!issuc)
        {
            FlyWordManager.Instance.showSystemTips("Error : " + reason);
            isDeletionCancelled = true;
            AccountManager.Instance.send_role_undo_delete_c2s(LoginData.Instance.roleId);
            return;
        }
        // This answer came after the timeout, when the game had already cancelled the deletion of the player's character. Requests this deletion
        // again, because the account has been deleted after all.
        if (isDeletionCancelled) AccountManager.Instance.send_role_delete_c2s();
        Notify("ACCOUNT_LINK_LOUOUT_SUC_STR");
        Hide();
        GameStart.Instance.restartGame(false);
    }
}
