namespace Client;

/// <summary>Deletes the account once the player has written that they want it; where accounts stay, the captain.</summary>
public sealed partial class AccountLogoutWnd : BaseWnd
{
    [Node] Node bgnode;
    [Node] UILabel inputstrLb;
    [Node("shownode/contentnode/inputnode/InputLb")] UIInput input;
    [Node] UIButton BtnCancel;
    [Node] UIButton BtnOK;

    /// <summary>The publisher has not deleted the account, and so the captain stays as well.</summary>
    bool isKept;

    static string SureWord => Text("ACCOUNT_LOGOUT_SURE_STR");

    /// <summary>There is no way out but the two buttons, and no title.</summary>
    public override void SetFrame(Template template)
    {
        foreach (var part in template.Create(bgnode).Child("shownode").Children) part.Active = false;
    }

    protected override void initFixLb()
    {
        base.initFixLb();
        inputstrLb.Text = Text("ACCOUNT_LOGOUT_TIP_AGREE_STR", HtmlUtils.getUIColorText(SureWord, ColorDefine.NEW_YELLOW_HTML));
    }

    protected override void init()
    {
        m_hadbackfunc = true;
        base.init();
    }

    protected override void onClickBackFunc() => Hide();

    protected override void registEvent()
    {
        base.registEvent();
        BtnCancel.Node.OnClick(Hide);
        BtnOK.Node.OnClick(onClickSure);
    }

    void onClickSure()
    {
        // Some keyboards write an accent behind its letter, which looks the same.
        var written = AccentNormalizer.Join(input.PlainText());
        if (written.Length > 0 && written == SureWord) DoDeleteMember();
        else FlyWordManager.Instance.showSystemTipsWithLanguageKey("ACCOUNT_LOGOUT_INPUT_ERROR_STR");
    }

    void DoDeleteMember()
    {
        if (PlatformManager.Instance.CurPlatform is not PlatformBrindle edition)
        {
            // The account belongs to the game's own service, which keeps it for other captains.
            FlyWordManager.Instance.showSystemTipsWithLanguageKey("ACCOUNT_CANNOT_DELETEMEMBER_STR");
            AccountManager.Instance.send_role_delete_c2s();
            Hide();
            return;
        }
        // The publisher forgets who the player is. The captain is ours to delete, and nobody could ask for it later.
        AccountManager.Instance.SayFarewell(() =>
        {
            LoadingManager.Instance.ShowLoading(LoadingType.CONNECT_SERVER);
            edition.deleteMember(OnDeleteMemberFin);
        });
    }

    /// <summary>The edition begins the game anew after this, whatever the end.</summary>
    void OnDeleteMemberFin(bool issuc, string reason)
    {
        LoadingManager.Instance.HideLoading(LoadingType.CONNECT_SERVER);
        if (!issuc)
        {
            FlyWordManager.Instance.showSystemTips("Error : " + reason);
            isKept = true;
            AccountManager.Instance.send_role_undo_delete_c2s(LoginData.Instance.roleId);
            return;
        }
        // After a long silence it was done after all.
        if (isKept) AccountManager.Instance.send_role_delete_c2s();
        FlyWordManager.Instance.showSystemTipsWithLanguageKey("ACCOUNT_LINK_LOUOUT_SUC_STR");
        Hide();
        GameStart.Instance.restartGame(false);
    }
}
