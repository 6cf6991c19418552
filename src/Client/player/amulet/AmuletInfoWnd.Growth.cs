/*
 * Runs the part of the amulet window that raises levels and grades: it shows level, attributes,
 * grade marks and the price of the next step, and sends the player's request. RegisterGrowth
 * connects the button, the two resource counters and the amulet events; UnregisterGrowth releases
 * the counters. A click only sends a request, and the display follows when the events arrive.
 * m_shownLevel remembers the level last displayed, so that UpdateItem can detect a change and
 * UpdateAttrCon can animate it.
 */
using static Shared.ItemAttrKey;
using static Shared.ResourceTypeDefine;

namespace Client;

public sealed partial class AmuletInfoWnd
{
    const float BlinkInterval = 0.1f, FlashTime = 0.4f, GradeUpdateDelay = 0.2f;
    const int MarkStep = 45, FlyingIconCount = 10, RiseDistance = 50;
    const string ReachedSprite = "tupo";
    static readonly Vector3 levelGainOffset = new(20, 50, 0);

    /// <summary>The attributes that amulets raise, in the order in which the window lists them.</summary>
    static readonly int[] attributes = [4, 5, 6, 7];

    [Node("RightNode/LevelNode/LevelLb")] UILabel m_levelLb;
    /// <summary>
    /// The mark at index i counts as reached when i is less than Grade, so grade 2 covers marks 0
    /// and 1.
    /// </summary>
    [Node("RightNode/LevelNode/BreakNode/{0..5}")] UISprite[] m_breaklist;
    [Node("RightNode/LevelNode/EffectNode")] UIEffect m_gradeEffect;
    [Node("RightNode/AttrNode/{0..3}/icon")] UISprite[] m_attricon;
    [Node("RightNode/AttrNode/{0..3}/attrname")] UILabel[] m_attrdesLbs;
    /// <summary>
    /// One label for each entry of attributes, matched by index in ShowValues. The two lengths must
    /// stay equal.
    /// </summary>
    [Node("RightNode/AttrNode/{0..3}/attrvalue")] UILabel[] m_attrLb;
    [Node("RightNode/UpNeedNode/Resource")] Node m_resourceGo;
    [Node("RightNode/UpNeedNode/Resource/Sprite")] UISprite m_resourceSp;
    [Node("RightNode/UpNeedNode/Resource/Label")] PriceLabel m_resourceLb;
    [Node("RightNode/UpNeedNode/Maxbreak")] Node m_maxbreakGo;
    [Node("RightNode/UpNeedNode/ClickBtn")] Node m_clickBtn;
    [Node("RightNode/UpNeedNode/ClickBtn/Label")] UILabel m_clickLb;

    /// <summary>
    /// Started when a new level reaches the cap. While it runs, ClickUpLevel ignores clicks, so
    /// rapid clicking for levels does not run straight on into paying for a grade.
    /// </summary>
    readonly ClickPause gradePause = new();
    /// <summary>Whether the level on the screen is out of date. If so, the new values appear with an animation.</summary>
    bool m_showattrchange;
    int m_shownLevel;
    Color levelColour;

    amulet_grade_protoItem? NextGrade => amulet_grade_proto.Instance.FindById(Grade + 1);

    /// <summary>Whether the amulet has reached the maximum level of its grade. To gain more levels, it first needs a higher grade.</summary>
    bool IsAtCap => NextGrade?.level == Level;

    /// <summary>
    /// Levels cost batteries. At the cap, the next step is a grade, which costs energy cores.
    /// </summary>
    int RequiredResource => IsAtCap ? DROP_TYPE_ENERGY_CORE : DROP_TYPE_BATTERY;

    /// <summary>
    /// NextGrade cannot be null in the first branch, because IsAtCap is false without a next grade.
    /// A level without a row costs 0.
    /// </summary>
    int RequiredAmount => IsAtCap ? NextGrade!.needcore : amulet_level_proto.Instance.FindById(Level)?.needresource ?? 0;

    void RegisterGrowth()
    {
        levelColour = m_levelLb.Color;
        m_clickBtn.OnClick(ClickUpLevel);
        m_resourceGo.OnClick(onClickItemWnd);
        MainCharManager.Instance.registerPropertyFunc(ATTR_SELF_BATTERY, resChange);
        MainCharManager.Instance.registerPropertyFunc(ATTR_SELF_ENERGY_CORE, resChange);
        Subscribe(Event.ITEM_UPDATE, UpdateItem);
        Subscribe(Event.AMULET_GRADE_CHANGE, ShowNewGrade);
        Subscribe(Event.AMULETERESET_SUC, UpdateGrade);
    }

    void UnregisterGrowth()
    {
        MainCharManager.Instance.unregisterPropertyFunc(ATTR_SELF_BATTERY, resChange);
        MainCharManager.Instance.unregisterPropertyFunc(ATTR_SELF_ENERGY_CORE, resChange);
        UICenterManager.Instance.RemoveMainUIShowType(MainUIDefine.MainUIShowType.WITHOUT_TOUCHAREA);
        BuildingCityManager.Instance.SetFocusChoosingBuildingBack();
    }

    void UpdateItem(long id)
    {
        if (id != m_choosedata.getValueInt64(ITEM_ATTR_ID)) return;
        // Compares with the level displayed so far, so this must run before UpdateAttrCon
        // overwrites m_shownLevel. The |= keeps a change that is still waiting to be shown.
        m_showattrchange |= m_shownLevel != Level;
        if (m_showattrchange && IsAtCap) gradePause.Start();
        // The text appears only for a gain of exactly one level: from 9 to 10 it does, from 9 to
        // 12 or after a reset it does not.
        if (m_shownLevel + 1 == Level)
            FlyWordManager.Instance.showFlyUITips("+1", FlyWordManager.ToMessageLayer(m_levelLb.Node.Position) + levelGainOffset, -1, null, RiseDistance, null);
        UpdateUI();
    }

    /// <summary>Shows the amulet's values. After a change, the old values blink before the new ones replace them.</summary>
    void UpdateAttrCon()
    {
        // Recorded at once, although the labels change only after FlashTime. ShowValues reads
        // Level again at that point, so it displays the latest value.
        m_shownLevel = Level;
        if (m_showattrchange)
        {
            foreach (var label in m_attrLb) StartCoroutine(UIUtils.Blink(label, BlinkInterval));
            StartCoroutine(UIUtils.Blink(m_levelLb, BlinkInterval, levelColour));
            DelayCall(FlashTime, ShowValues);
        }
        else ShowValues();
        // Cleared so that the next refresh without a level change shows its values directly.
        m_showattrchange = false;
    }

    void ShowValues()
    {
        m_levelLb.Text = NumberTexts.Of(Level);
        if (amuletproto is null) return;
        foreach (var (i, attribute) in attributes.Index()) m_attrLb[i].Text = NumberTexts.Of(AmuletRules.ValueOf(amuletproto, attribute, Level));
    }

    void UpdateGrade() => HeroUtil.ShowBreakThroughs(m_breaklist, Grade);

    /// <summary>Highlights the marks of grades that the amulet has just reached.</summary>
    void ShowNewGrade()
    {
        for (var i = 0; i < m_breaklist.Length; i++)
        {
            // Skips marks beyond the current grade and those already drawn as reached. This works
            // only while the sprites still show the old grade, which is why UpdateGrade is called
            // after the loop, with a delay.
            if (i >= Grade || m_breaklist[i].SpriteName == ReachedSprite) continue;
            // The effect and the marks' parent are both children of LevelNode, so their local
            // positions can be combined. The mark at index 2 puts the effect 90 units to the right
            // of the parent's position.
            m_gradeEffect.Node.LocalPosition = m_breaklist[i].Node.Parent!.LocalPosition + new Vector3(MarkStep * i, 0, 0);
            m_gradeEffect.play();
        }
        DelayCall(GradeUpdateDelay, UpdateGrade);
    }

    void UpdateBreak()
    {
        var canGrow = NextGrade is not null;
        m_clickBtn.Active = canGrow;
        m_resourceGo.Active = canGrow;
        m_maxbreakGo.Active = !canGrow;
        // Without a next grade there is no price to show, so the button and the resource stay
        // hidden and the maximum notice takes their place.
        if (!canGrow) return;
        m_clickLb.Text = Text(IsAtCap ? "FOSTER_BREAKUP_STR" : "FOSTER_LEVELUP_STR");
        m_resourceSp.SpriteName = ItemUtil.getIconPath(RequiredResource);
        var (have, need) = (ItemUtil.getItemNum(RequiredResource), RequiredAmount);
        // The amount held is capped at the amount needed: with 500 held and 120 needed, the text
        // receives 120 and 120.
        m_resourceLb.Show(RequiredResource, RequiredAmount, Text("COMMON_FENHAO_STR", Math.Min(have, need), need));
    }

    void ClickUpLevel()
    {
        // The first test stops growth at the highest grade. The pause blocks only grade requests,
        // not level requests.
        if (NextGrade is null || (IsAtCap && gradePause.IsRunning)) return;
        var slot = m_choosedata.getValueInt32(ITEM_ATTR_SLOT);
        if (ItemUtil.getItemNum(RequiredResource) < RequiredAmount) Notify(IsAtCap ? "NOTMORE_SELFENERGY_CORE_STR" : "NOTMORE_SELFENERGY_BATTERY_STR");
        else if (IsAtCap) AmuletManager.Instance.send_amulet_upgrade_c2s(slot);
        else AmuletManager.Instance.send_amulet_levelup_c2s(slot);
    }

    void onClickItemWnd() => TipsManager.Instance.ShowItemTip(m_resourceGo, RequiredResource, gap: 0);

    /// <summary>Shows gained resources as icons that fly to the counters in the title bar.</summary>
    void resChange(int key, object? old, object? now, object?[] args)
    {
        // A hidden window skips both the icons and the refresh of the price.
        if (!Node.ActiveInHierarchy) return;
        var gain = Convert.ToInt64(now, null) - Convert.ToInt64(old, null);
        // Spending gives a negative gain and shows no icons, but the price below is still
        // refreshed. Only two keys are registered, so any key other than the battery's means
        // energy cores.
        if (gain > 0)
            FlyWordManager.Instance.ShowFlyAndResTopChange(Node, key == ATTR_SELF_BATTERY ? DROP_TYPE_BATTERY : DROP_TYPE_ENERGY_CORE, (int)gain, FlyingIconCount, null);
        UpdateBreak();
    }
}
