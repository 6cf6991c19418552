using static Client.SettingDefine;

namespace Client;

// Settings for battles and their animations. 1 is on, 2 is off.
public sealed partial class SettingManager
{
    /// <summary>Whether the heroes fight automatically. Always off during a lesson.</summary>
    public bool getAutoBattleOpen() => !GuideManager.Instance.getIsGuiding() && m_data.getAutoBattleTag() == SettingOpenTag.OPEN;
    public void setAutoBattleTag(SettingOpenTag tag) => m_data.setAutoBattleTag(tag);

    public int getBattleSpeed() => m_data.getBattleSpeed();
    public void setBattleSpeedTag(int speed) => m_data.setBattleSpeedTag(speed);

    /// <summary>Whether the entrance of a boss is shown.</summary>
    public int getUnionSkill() => Preferences.GetInt(UNIONSKILL, On);
    public void SaveUnionSkill(int value) => Preferences.SetInt(UNIONSKILL, value);
    public bool GetBossStart() => getUnionSkill() == On;

    /// <summary>Whether the animation of a breakthrough is shown.</summary>
    public int getSkillAnimation() => Preferences.GetInt(UNIONSKILLMOVE, On);
    public void SaveSkillAnimation(int value) => Preferences.SetInt(UNIONSKILLMOVE, value);
    public bool GetUnionSkillOpen() => getSkillAnimation() == On;

    /// <summary>Whether the player chooses what the team learns between two waves. If off, the choice is random.</summary>
    public int getBreakThrough() => Preferences.GetInt(BREAKTHROUGH, On);
    public void SaveBuffAnimation(int value) => Preferences.SetInt(BREAKTHROUGH, value);
    public bool GetBreakThroughOpen() => getBreakThrough() == On;

    /// <summary>Whether a hero's portrait is shown when the hero's skill starts.</summary>
    public int getShwoHeroPic() => Preferences.GetInt(SHOWBATTLEHERO, On);
    public void SaveShwoHeroPic(int value) => Preferences.SetInt(SHOWBATTLEHERO, value);
    public bool GetShwoHeroPicOpen() => getShwoHeroPic() == On;

    /// <summary>The team skill that was chosen last, from 1. 0 for none.</summary>
    public int GetBattleChooseSkillIndex() => Preferences.GetInt(BATTLECHOOSESKILL);
    public void SaveBattleChooseSkillIndex(int index) => Preferences.SetInt(BATTLECHOOSESKILL, index);

    /// <summary>Whether the last team skill is chosen again automatically after a while.</summary>
    public bool GetBattleChooseSkillAutoOpen() => Preferences.GetInt(BATTLECHOOSESKILLAUTO) == On;
    public void SaveBattleChooseSkillAuto(int value) => Preferences.SetInt(BATTLECHOOSESKILLAUTO, value);
}
