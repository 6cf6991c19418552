/*
 * Shows a robot's level and the energy price of the next one, and asks the server for one level
 * per tap. LevelUp only sends the request and changes nothing in the window. The display follows
 * when EQUIPUPLEVEL_SUC arrives: PlayLevelUp plays the effects and calls UpdateUI, which reads the
 * level from m_robot again.
 */
using static Shared.ItemAttrKey;

namespace Client;

/// <summary>Raises a robot's level by one with each tap.</summary>
public sealed partial class RobotUpLevelWnd : BaseWnd
{
    const float StarGap = 25;

    [Argument] ItemVo m_robot;
    [Node("content/TopRight/EssenceSp")] Node m_essence;
    [Node("content/RoleInfo")] Node m_roleInfo;
    [Node("content/RoleInfo/Normal/iconBg/Icon")] UIEffect m_effect;
    [Node("content/LevelUpNode/ClickBtn")] Node m_clickBtn;
    [Node("content/LevelUpNode/ClickBtn/essencenode/Label")] PriceLabel m_needLb;
    [Node("content/LevelUpNode/LevelNode")] Node m_levelNode;
    [Node("content/LevelUpNode/LevelNode/Label")] UILabel m_levelLb;
    [Node("content/LevelUpNode/LevelNode/newLabel")] UILabel m_newLevelLb;
    [Node("content/LevelUpNode/LevelNode/gainLb")] UILabel m_gainLb;
    [Node("content/LevelUpNode/MaxNode")] Node m_maxNode;

    RoleDollCon m_dollcon = null!;

    int Level => m_robot.getValueInt32(ITEM_ATTR_LEVEL);

    /// <summary>
    /// The table's row count is the highest level, and the row whose ID is the current level holds
    /// the price of the next one. With 30 rows, level 29 can still rise, at the price in row 29,
    /// and level 30 cannot.
    /// </summary>
    static int MaxLevel => robot_level_proto.Instance.Count;

    /// <summary>For the next level. 0 at the highest level.</summary>
    int EnergyNeeded => Level < MaxLevel ? robot_level_proto.Instance.FindById(Level)!.exp : 0;

    static bool HasEnergy(int energy) => MainCharManager.Instance.getAttrValueInt64(AttrKeyDefine.ATTR_SELF_ENERGY) >= energy;

    public override void SetFrame(Template frame) => AddFrame(frame, "FOSTER_LEVELUPTITLE_STR");

    protected override void init()
    {
        m_essence.Add<TopTitleCell>().setResType(ResourceTypeDefine.ENERGY, true, false, false);
        m_dollcon = m_roleInfo.Add<RoleDollCon>();
        (m_dollcon.p_isotherGo, m_dollcon.p_startAddValue) = (true, StarGap);
    }

    protected override void registEvent()
    {
        m_clickBtn.OnClick(LevelUp);
        Subscribe(Event.EQUIPUPLEVEL_SUC, PlayLevelUp);
    }

    protected override void initWnd()
    {
        m_dollcon.setOpenType(OpenDollType.Normal);
        m_dollcon.SetData(m_robot);
        UpdateUI();
    }

    void UpdateUI()
    {
        var isHighest = Level >= MaxLevel;
        m_levelNode.Active = !isHighest;
        m_clickBtn.Active = !isHighest;
        m_maxNode.Active = isHighest;
        m_levelLb.Text = Text("COMMON_LEVEL_DIAN_NUM_LB", Level);
        m_newLevelLb.Text = isHighest ? "MAX" : Text("COMMON_LEVEL_DIAN_NUM_LB", Level + 1);
        var gain = RobotRules.NextGainLevel(Level);
        // Names the level of the next gain only if it is more than one level away. At level 7, a
        // result of 10 is named, while 8 gives the text for the next level.
        m_gainLb.Text = gain > Level + 1 ? Text("ROBOT_GAINLATER_STR", gain) : Text("ROBOT_GAINNEXT_STR");
        m_needLb.Show(ResourceTypeDefine.ENERGY, EnergyNeeded);
    }

    void LevelUp()
    {
        // This check must come first. At the highest level EnergyNeeded is 0, so the energy check
        // would pass and a request would be sent.
        if (Level >= MaxLevel) NotifyError("ROBOT_LEVELUPMAX_STR");
        else if (!HasEnergy(EnergyNeeded)) NotifyError("ROBOT_ESSENCELACK_STR");
        else RobotManage.Instance.sed_robot_addexp(m_robot.getValueInt32(ITEM_ATTR_SLOT), EnergyNeeded);
    }

    void PlayLevelUp()
    {
        SoundManager.Instance.playUIEffectSound("exp_lvup.mp3");
        SoundManager.Instance.playUIEffectSound("ui_zhuangbeishengji.mp3");
        QuickRotate();
        m_effect.play();
        // Shows the new level only if the data in m_robot has been updated before the event is
        // raised.
        UpdateUI();
        DelayCall(1, NormalRotate);
    }

    // These methods do nothing by default, but scripts can replace them.
    public void QuickRotate() { }
    public void NormalRotate() { }
}
