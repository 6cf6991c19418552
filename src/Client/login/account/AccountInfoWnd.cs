/*
 * Reads the linked account from the platform into m_curlinkId, which decides the look and text of
 * the link buttons and whether a click may start linking. A click runs OnDoLinkTo, which shows the
 * loading screen and hands the request to PlatformBrindle. OnCreateLikeFin receives the answer,
 * reads the link again and refreshes the buttons. On other platforms the link section is hidden
 * and the account node moves to its alternative position.
 */
using static Client.AccountInfoDefine;

namespace Client;

/// <summary>Shows the player's ID, and the external accounts that can be linked to the game account.</summary>
public sealed partial class AccountInfoWnd : BaseWnd
{
    const int Columns = 2;

    static readonly Vector2 step = new(296, 54);

    [Node] Node bgnode;
    [Node] Node accountnode;
    /// <summary>The position of the account node when no external accounts are shown below it.</summary>
    [Node] Node alonepos;
    [Node("shownode/accountnode/nameLb")] UILabel nameLb;
    [Node("shownode/accountnode/copyBtn")] UIButton copyBtn;
    [Node("shownode/accountnode/logoutBtn")] UIButton logoutBtn;
    [Node] Node Linkagenode;
    [Node] Node startpos;
    [Node] UISprite googleBtn;
    [Node] UISprite naverBtn;
    [Node] UISprite facebookBtn;
    [Node] UISprite twitterBtn;
    [Node] UISprite appleBtn;

    /// <summary>The external account that is linked to the game account. There can be only one.</summary>
    AccountLinkType m_curlinkId;

    /// <summary>
    /// Null on every other platform, which callers treat as "linking is not available".
    /// </summary>
    static PlatformBrindle? Brindle => PlatformManager.Instance.CurPlatform as PlatformBrindle;

    (AccountLinkType Type, UISprite Button)[] LinkButtons =>
    [
        (AccountLinkType.GOOGLE, googleBtn), (AccountLinkType.NAVER, naverBtn), (AccountLinkType.FACKBOOK, facebookBtn),
        (AccountLinkType.TWITTER, twitterBtn), (AccountLinkType.APPLE, appleBtn),
    ];

    public override void SetFrame(Template template)
    {
        var frame = template.Create(bgnode);
        frame.Child("shownode/titleLb").Get<UILabel>()!.Text = Text("ACCOUNT_TITLE_STR");
        m_closeBtn = frame.Child("shownode/closeBtn");
    }

    protected override void OnArguments() => m_curlinkId = GetCurLinkedId();

    protected override void registEvent()
    {
        copyBtn.Node.OnClick(() => GameUtils.CopyStr(nameLb.Text));
        logoutBtn.Node.OnClick(() => PopWindowManager.Instance.open(WndNameDefine.ACCOUNT_LOGOUT_WND));
        foreach (var (type, button) in LinkButtons) button.Node.OnClick(() => OnDoLinkTo(type));
    }

    protected override void initWnd()
    {
        nameLb.Text = $"{SettingManager.Instance.getShowUserId()}";
        InitLinkState();
    }

    /// <summary>
    /// Takes the first linked account. An empty list also gives NULL, because NULL is 0, the
    /// default value of the enum.
    /// </summary>
    static AccountLinkType GetCurLinkedId() => Brindle?.getLinked().FirstOrDefault() ?? AccountLinkType.NULL;

    /// <summary>Shows the external accounts that this edition can link, two per row.</summary>
    void InitLinkState()
    {
        foreach (var (_, button) in LinkButtons) button.Node.Active = false;
        // Takes the first three entries, Google, Naver and Facebook, so the order in LinkButtons
        // decides what is offered. Twitter and Apple stay hidden.
        var offered = Brindle is null ? [] : LinkButtons[..3];
        foreach (var (i, (_, button)) in offered.Index())
        {
            // Fills the rows from left to right, downwards from startpos. Index 1 is offset by
            // (296, 0), and index 2 starts the second row at (0, -54).
            button.Node.LocalPosition = startpos.LocalPosition + new Vector3(i % Columns * step.X, -(i / Columns) * step.Y, 0);
            button.Node.Active = true;
            // One existing link changes the colour of all offered buttons, not just its own. Their
            // click handlers stay attached, so OnDoLinkTo checks the link again.
            UIUtils.SetEnabledColor(button, m_curlinkId == AccountLinkType.NULL);
        }
        Linkagenode.Active = offered.Length > 0;
        alonepos.Active = offered.Length == 0;
        if (offered.Length == 0) accountnode.LocalPosition = alonepos.LocalPosition;
        // Only the linked type gets the "had linkage" text. Hidden buttons are given their text
        // too.
        foreach (var (type, button) in LinkButtons)
            button.Node.Child("btnLb").Get<UILabel>()!.Text = Text(type == m_curlinkId ? "ACCOUNT_HAD_LINKAGE_STR" : "ACCOUNT_UNHAD_LINKAGE_STR", GetLinkPlatName(type));
    }

    static string GetLinkPlatName(AccountLinkType linkId) => linkId switch
    {
        AccountLinkType.GOOGLE => Text("LINKAGE_GOOGLE_STR"),
        AccountLinkType.FACKBOOK => Text("LINKAGE_FACEBOOK_STR"),
        AccountLinkType.NAVER => Text("LINKAGE_NAVER_STR"),
        AccountLinkType.TWITTER => Text("LINKAGE_TWITTER_STR"),
        AccountLinkType.APPLE => "Apple",
        _ => "",
    };

    void OnDoLinkTo(AccountLinkType id)
    {
        if (m_curlinkId != AccountLinkType.NULL)
        {
            Notify("ACCOUNT_HAD_LINKED_STR");
            return;
        }
        if (Brindle is not { } edition)
        {
            Notify("ACCOUNT_CANNOT_LINKED_STR");
            return;
        }
        // Must be paired with the HideLoading call in OnCreateLikeFin, which runs for success and
        // failure alike.
        LoadingManager.Instance.ShowLoading(LoadingType.CONNECT_SERVER);
        edition.createLinking(id, OnCreateLikeFin);
    }

    /// <summary>Shows the result of linking an account. The player may have closed the window in the meantime.</summary>
    void OnCreateLikeFin(bool suc, string reason)
    {
        LoadingManager.Instance.HideLoading(LoadingType.CONNECT_SERVER);
        if (!suc)
        {
            FlyWordManager.Instance.showSystemTips("Error : " + reason);
            return;
        }
        Notify("ACCOUNT_LINK_SUC_STR");
        // The success message above appears even if the window is gone, but the code below uses
        // the window's nodes and must not run then.
        if (IsDestroyed) return;
        m_curlinkId = GetCurLinkedId();
        InitLinkState();
    }
}
