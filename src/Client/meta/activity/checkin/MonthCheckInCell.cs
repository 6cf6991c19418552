/*
 * Draws one day of the calendar, and for today's cell also starts the check-in and plays the stamp
 * animation. initCell ends what is left of an earlier animation, fills in the reward and calls
 * UpdateType, which picks the visible nodes from p_type. When MONTHSIGNUPDATEDAY arrives, today's
 * cell runs UpdateState as a coroutine, which ends in the same look that ShowStamp gives a day
 * already signed.
 */
using System.Collections;

namespace Client;

/// <summary>A day of the check-in calendar. Today's cell checks the player in as soon as it is shown.</summary>
[Template("Activity/MonthCheckInCell")]
public sealed partial class MonthCheckInCell : NewQorBaseCell<MonthCheckData>
{
    const string Leaf = "di", NoLeaf = "kongdi", StampEffect = "UI_qiandaojiangli";
    const int EffectHeight = -82;
    /// <summary>The seconds until the stamp appears, until it lands, and until its glow has faded.</summary>
    const float Raise = 0.3f, Land = 0.6f, Glow = 0.4f;
    const byte LightAlpha = 111;
    const float Faded = 0.35f;

    [Node("bg")] Node m_bg;
    [Node("bg/ItemPos")] Node m_itemPos;
    [Node("bg/dayLb")] UILabel m_dayLb;
    [Node("bg/missNode")] Node m_missNode;
    [Node("bg/NormalSp")] UISprite m_normalSp;
    [Node("bg/HisToryNode")] Node m_historyNode;
    [Node("bg/TodayNode")] Node m_todayNode;
    [Node("bg/TodayNode/Type2")] Node m_todaynormalNode;
    [Node("bg/TodayNode/Type2/day2")] UILabel m_todayLb2;
    [Node("bg/TodayNode/Type1")] Node m_todayrewardNode;
    [Node("bg/TodayNode/Type1/day1")] UILabel m_todayLb1;
    [Node("bg/TodayNode/Type1/NormalSp1")] UISprite m_NormalSp1;
    [Node("bg/TodayNode/Type1/bg1")] UISprite m_bg1;
    [Node("bg/TodayNode/Type1/Sprite")] UISprite m_Sprite;

    Template itemTemplate = null!;
    BaseItemCell itemcell = null!;
    QorPlayAnimtion m_animation = null!;
    /// <summary>
    /// The key of the running particle effect, or 0 if there is none.
    /// </summary>
    int m_iconeffect;
    Coroutine? stamp;

    static ActivityManager Activities => ActivityManager.Instance;

    /// <summary>
    /// Has to be called before init, which creates the item cell from this template.
    /// </summary>
    public void InitItemTemplate(Template template) => itemTemplate = template;

    public override void init()
    {
        itemcell = itemTemplate.Create(m_itemPos).Add<BaseItemCell>();
        m_animation = m_todayNode.Add<QorPlayAnimtion>();
        m_animation.setAnimatorEnable(false);
    }

    public void UpdateType()
    {
        var (type, isToday) = (m_data.p_type, m_data.p_type == MonthCheckInType.Today);
        var isDay = type != MonthCheckInType.None;
        (m_missNode.Active, m_historyNode.Active) = (type == MonthCheckInType.Miss, type == MonthCheckInType.History);
        (m_dayLb.Node.Active, m_itemPos.Active) = (isDay && !isToday, isDay && m_data.p_Item is not null);
        (m_normalSp.Node.Active, m_todayNode.Active, m_normalSp.SpriteName) = (!isToday, isToday, isDay ? Leaf : NoLeaf);
        // Days before the character was created are faded.
        m_normalSp.Alpha = m_dayLb.Alpha = type == MonthCheckInType.BeforeArrival ? Faded : 1;
        if (!isToday) return;
        // A day that is already signed gets its final look at once, without the animation.
        if (!Activities.TodayIsNotSign())
        {
            ShowStamp();
            return;
        }
        (m_todaynormalNode.Active, m_todayrewardNode.Active) = (true, false);
        // Drawing has a side effect here: each redraw of today's cell calls this until the day
        // counts as signed.
        Activities.SignToday();
    }

    /// <summary>Plays the stamp animation on today's cell.</summary>
    public IEnumerator UpdateState()
    {
        (m_todayNode.Active, m_normalSp.Node.Active) = (true, false);
        yield return new Wait(Raise);
        m_todayrewardNode.Active = true;
        m_iconeffect = UIParticleEffectManager.Instance.addUIParticleFXWithRect(WndNameDefine.MONTH_CHECKIN_WND, "", StampEffect, m_NormalSp1.Node, 0, yOffset: EffectHeight);
        m_animation.Play("");
        // Waits 1 second, so the whole animation takes 1.3 seconds with the 0.3 before the stamp
        // appears.
        yield return new Wait(Land + Glow);
        RemoveEffect();
        ShowStamp();
    }

    /// <summary>
    /// Every cell receives the event, but only a visible cell for today reacts. The reward is shown
    /// after 0.9 seconds, when the stamp lands and its glow still has 0.4 seconds to go.
    /// </summary>
    protected override void registEvent() => Subscribe(Event.MONTHSIGNUPDATEDAY, () =>
    {
        if (m_data.p_type != MonthCheckInType.Today || !Node.ActiveInHierarchy) return;
        Activities.SignReward.ShowAfter(Raise + Land);
        stamp = StartCoroutine(UpdateState());
    });

    protected override void initCell()
    {
        // Must come first. A coroutine left from the cell's earlier day would otherwise switch on
        // the today node of a cell that now shows another date.
        StopStamp();
        if (m_data.p_Item is { } item) itemcell.SetData(item);
        UpdateType();
        m_dayLb.Text = m_todayLb1.Text = m_todayLb2.Text = $"{m_data.p_day}";
    }

    protected override void onDestroyed() => RemoveEffect();

    /// <summary>Shows the cell as it looks after the stamp animation.</summary>
    void ShowStamp()
    {
        m_animation.Stop();
        (m_todaynormalNode.Active, m_todayrewardNode.Active) = (false, true);
        // Sets the final colours directly, so that they do not depend on where the animation was
        // stopped.
        m_NormalSp1.Color = m_Sprite.Color = Color.White;
        m_bg1.Color = Color.White with { A = LightAlpha };
        m_todayLb1.Alpha = 1;
    }

    /// <summary>Stops the animation, since the cell is reused for another day.</summary>
    void StopStamp()
    {
        StopRoutine(stamp);
        stamp = null;
        RemoveEffect();
    }

    void RemoveEffect()
    {
        // The effect is removed through the global manager, which may be gone by the time the cell
        // is destroyed.
        if (m_iconeffect != 0) Global.uiEffectMgr?.removeFXByKey(m_iconeffect);
        m_iconeffect = 0;
    }
}
