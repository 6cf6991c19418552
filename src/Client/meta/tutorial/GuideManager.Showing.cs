using static Client.GuideDefine;

namespace Client;

// What the rest of the game may know of the current step, and where it is shown.
public sealed partial class GuideManager
{
    public bool getIsGuiding() => m_isGuideIng;

    /// <summary>The step only shows the way on from what has been done.</summary>
    public bool IsLeadingOn => LeadsOn(Current);

    /// <summary>A lesson has the word. One that only leads on, or that the player has walked away from, keeps nothing from him.</summary>
    public bool IsTeaching => m_isGuideIng && !IsLeadingOn && !m_showMgr.IsLost;

    static bool LeadsOn(guide_show_configItem? step) => step is { type: (int)GuideShowType.TouchArea, mask_type: (int)GuideMaskType.NULL, pos_type: not (int)GuideAreaType.UNAREA };

    /// <summary>The step points, or waits unseen, and the player can touch whatever he likes.</summary>
    public bool LeavesTouches => Current is { isforce: 0 } || m_isGuideIng && m_showMgr.IsUnseen;

    /// <summary>Where somebody says what to do now.</summary>
    public UiRectangle? Speech => m_isGuideIng ? m_showMgr.Speech : null;

    /// <summary>Where a hand lies that points at a button.</summary>
    public UiRectangle? Hand => m_isGuideIng ? m_showMgr.Hand : null;

    /// <summary>The row of the step that runs; 0 for none.</summary>
    public int CurrentStep => m_isGuideIng ? m_currentGuideId : NoStep;

    /// <summary>The player has had this lesson, or looks at what it points at.</summary>
    public bool IsTold(int lesson) => GetIsHadGuideId(lesson) || CurrentStep / LessonRows.StepsOfLesson == lesson && m_showMgr.HasPointed;

    /// <summary>The current step is a talk and points at nothing.</summary>
    public bool GetGuideIsOnlyDialog() => Current is { trigger_event: (int)GuideTriggerEvent.WITH_DIALOG };

    /// <summary>The lesson wants one run of units and no other.</summary>
    public bool GetIsInFixUnitGuide() => Current is { pos_type: (int)GuideAreaType.BATTLE_UI };

    public int getGuideFixShowType() => Current?.fix_show_type ?? 0;

    [ForScripts] public int getGuideFixShowParams() => Current?.fix_show_params ?? 0;

    /// <summary>The step points at this or at a part of it.</summary>
    public bool IsPointingInto(Node place)
    {
        var node = m_isGuideIng ? m_showMgr.Target?.Node : null;
        while (node is not null && node != place) node = node.Parent;
        return node is not null;
    }

    /// <summary>The lesson asks for something else in this window. A tap that has gone astray changes no hero then.</summary>
    public bool WantsOther(Node window, Node button) => IsTeaching && IsPointingInto(window) && !IsPointingInto(button);

    /// <summary>False while a step points at something, which must not be dragged away.</summary>
    public bool getIsCanDrag() => !m_isGuideIng || m_showMgr.getIsCanDrag();

    /// <summary>Shows what points at the current step again, where it belongs now.</summary>
    public void ShowCurGuideShow(bool onlyadjust)
    {
        if (!m_isGuideIng) return;
        m_showMgr.ShowCurGuideShow();
        adjustPos(onlyadjust);
    }

    /// <summary>For what comes late: the session may be over.</summary>
    internal static void ShowIfPlaying()
    {
        if (Global.isSessionOpen) Instance.ShowCurGuideShow(false);
    }

    /// <summary>Hides it while what it points at moves.</summary>
    public void HideCurGuideShow()
    {
        if (m_isGuideIng) m_showMgr.HideCurGuideShow();
    }

    public void AdjustOnlyCurGuideShow() => adjustPos(true);

    /// <summary>What the current step points at may have moved.</summary>
    /// <param name="onlyadjust">It may also have gone for a moment.</param>
    public void adjustPos(bool onlyadjust)
    {
        if (m_isGuideIng) m_showMgr.adjustPos(onlyadjust);
    }
}
