using static Shared.GuideDefine;

namespace Client;

/// <summary>Shows the steps of a lesson: a mask with a hole, a ring, a finger, and a speech bubble. The same window is used for all steps.</summary>
public sealed partial class GuideWnd : BaseWnd
{
    const int Ottilie = 50401;

    [Argument] guide_show_configItem? m_data;
    [Node("guidenode")] Node m_guidenode;
    [Node("guidenode/talknode")] Node m_talkform;
    [Node("guidenode/talknode/talkLb")] UILabel m_talkLb;
    [Node("guidenode/talknode/faceSp")] UISprite faceSp;
    [Node("guidenode/talknode/nextSp")] Node m_next;
    [Node("guidecollider")] UIWidget m_guideprevent;
    [Node("guideeventcollider")] UIWidget m_guidetriggerwd;

    string m_currenttalkId = "";
    bool m_ishide, m_isbeforehide;
    double hiddenSince;
    /// <summary>The last time at which there was a reason to hide the overlay, such as an open dialog.</summary>
    double lastHideReasonAt;

    static GuideManager Guide => GuideManager.Instance;

    GuideTriggerEvent Event => (GuideTriggerEvent)m_data!.trigger_event;

    bool HasTouchArea =>
        Event is not (GuideTriggerEvent.WITH_DIALOG or GuideTriggerEvent.WITH_SMALLDIALOG or GuideTriggerEvent.WITH_SMALLDIALOGWITHOUTPRE or GuideTriggerEvent.WITH_ACTION_DONOTHING);

    bool HasTarget => m_data!.pos_type != (int)GuideAreaType.UNAREA;

    bool BlocksClicks =>
        m_data!.isforce != 0 && Event is not (GuideTriggerEvent.WITH_ACTION or GuideTriggerEvent.WITH_DIALOG or GuideTriggerEvent.WITH_SMALLDIALOGWITHOUTPRE);

    /// <summary>Whether the player continues with a click anywhere after reading the speech bubble. If so, the bubble shows an icon.</summary>
    bool ContinuesOnAnyClick => BlocksClicks && Event == GuideTriggerEvent.WITH_SMALLDIALOG;

    bool HasBubble => m_data?.smalltalk is not (null or "" or "0");

    /// <summary>While a dialog is open, the tutorial's overlay must not block clicks on the dialog's buttons.</summary>
    static bool IsDialogOpen => DialogManager.Instance is not { CommonDialog: null, TopDialog: null };

    /// <summary>Only the end of the lesson closes this window.</summary>
    public override bool MustAnswer => Guide.getIsGuiding();

    /// <summary>Hides the overlay as soon as it has set up its first step. Called if the overlay was hidden while it was still loading.</summary>
    public void setCompleteHide() => m_isbeforehide = true;

    protected override void init()
    {
        m_guideprevent.HitTest = onGuideCheck;
        InitSkipping();
    }

    protected override void registEvent()
    {
        m_guideprevent.Node.OnClick(onClickPrevent);
        m_guidetriggerwd.Node.OnClick(onClickPreventTrigger);
    }

    protected override void initWnd()
    {
        if (m_data is null) return;
        Node.Active = true;
        m_guideprevent.Node.Active = BlocksClicks;
        m_guidetriggerwd.Node.Active = false;
        OpenTalk(m_data);
        m_currenttalkId = m_data.smalltalk ?? "";
        initTalk();
        onStartNewGuide();
        initPos(false);
        Guide.ShowCurGuideShow(false);
        if (!m_isbeforehide) return;
        m_isbeforehide = false;
        Guide.HideCurGuideShow();
    }

    /// <summary>Clears the overlay without closing it: the current step does not need it, but the next one may.</summary>
    public void Rest()
    {
        (m_data, target) = (null, null);
        onStartNewGuide();
        m_guidenode.Active = m_guideprevent.Node.Active = m_guidetriggerwd.Node.Active = false;
    }

    public void hideCurGuideShow()
    {
        if (!m_ishide) hiddenSince = World.Clock.RealTime;
        SetHidden(true);
    }

    /// <summary>Shows the overlay again. If a dialog is open, the overlay stays hidden until the dialog is closed.</summary>
    public void ShowCurGuideShow() => SetHidden(IsDialogOpen);

    /// <summary>
    /// Shows the overlay again if it has been hidden for too long. Animations hide the overlay and show it again when they end, but an animation that
    /// is interrupted never shows it again.
    /// </summary>
    void ShowAgainIfStuck()
    {
        if (!m_ishide || IsDialogOpen || PopWindowManager.Instance.isOpen(WndNameDefine.BOX_REWARD_SUCCESS_WND)) lastHideReasonAt = Now;
        else if (Now - lastHideReasonAt >= MaxHiddenSeconds) Guide.ShowCurGuideShow(false);
    }

    void SetHidden(bool isHidden)
    {
        m_ishide = isHidden;
        if (m_data is null) return;
        m_guidenode.Active = !isHidden;
        if (m_data.dialogId == 0) return;
        Guide.setTalkShow(!isHidden);
        if (Event == GuideTriggerEvent.WITH_DIALOG) m_guideprevent.Node.Active = isHidden;
    }

    static void OpenTalk(guide_show_configItem step)
    {
        var windows = PopWindowManager.Instance;
        if (step.dialogId == 0)
        {
            if (windows.isOpen(WndNameDefine.SCENARIOTALK_WND_NAME)) windows.hide(WndNameDefine.SCENARIOTALK_WND_NAME, false);
            return;
        }
        _ = int.TryParse(step.widgit_path, out var flags);
        if (windows.open(WndNameDefine.SCENARIOTALK_WND_NAME, [step.dialogId, TalkOpenType.Guide, flags is 1 or 3, flags is 2 or 3]))
            windows.RunWhenClosed(WndNameDefine.SCENARIOTALK_WND_NAME, End);
        else End();

        void End()
        {
            if (Global.isSessionOpen) Guide.EndStep(step, GuideStepState.DialogEnd);
        }
    }

    void initTalk()
    {
        m_talkform.Active = HasBubble;
        m_next.Active = ContinuesOnAnyClick;
        if (!HasBubble || guide_smalltalk_config.Instance.Find(m_currenttalkId) is not { } line) return;
        m_talkLb.Text = Text(line.talk);
        if (servant_hero_proto.Instance.FindById(line.who == 0 ? Ottilie : line.who) is { } speaker) faceSp.SpriteName = speaker.headicon + "_ember";
    }

    /// <summary>Shows the next line in the speech bubble. Returns false if there is none.</summary>
    public bool shownextTalk()
    {
        if (!HasBubble || guide_smalltalk_config.Instance.Find(m_currenttalkId) is not { next_talkid: not 0 and var next }) return false;
        m_currenttalkId = FormattableString.Invariant($"{next}");
        initTalk();
        return true;
    }
}
