using static Client.SettingDefine;

namespace Client;

// How a battle plays, and which of its shows. 1 is yes, 2 no.
public sealed partial class SettingManager
{
    /// <summary>The heroes fight by themselves. Never during a lesson.</summary>
    public bool getAutoBattleOpen() => !GuideManager.Instance.getIsGuiding() && m_data.getAutoBattleTag() == SettingOpenTag.OPEN;
    public void setAutoBattleTag(SettingOpenTag tag) => m_data.setAutoBattleTag(tag);

    public int getBattleSpeed() => m_data.getBattleSpeed();
    public void setBattleSpeedTag(int speed) => m_data.setBattleSpeedTag(speed);

    /// <summary>How a boss comes.</summary>
    public int getUnionSkill() => Preferences.GetInt(UNIONSKILL, On);
    public void SaveUnionSkill(int value) => Preferences.SetInt(UNIONSKILL, value);
    public bool GetBossStart() => getUnionSkill() == On;

    /// <summary>A break-through.</summary>
    public int getSkillAnimation() => Preferences.GetInt(UNIONSKILLMOVE, On);
    public void SaveSkillAnimation(int value) => Preferences.SetInt(UNIONSKILLMOVE, value);
    public bool GetUnionSkillOpen() => getSkillAnimation() == On;

    /// <summary>The player chooses what his team learns between two waves; else luck does.</summary>
    public int getBreakThrough() => Preferences.GetInt(BREAKTHROUGH, On);
    public void SaveBuffAnimation(int value) => Preferences.SetInt(BREAKTHROUGH, value);
    public bool GetBreakThroughOpen() => getBreakThrough() == On;

    /// <summary>The picture of a hero whose skill begins.</summary>
    public int getShwoHeroPic() => Preferences.GetInt(SHOWBATTLEHERO, On);
    public void SaveShwoHeroPic(int value) => Preferences.SetInt(SHOWBATTLEHERO, value);
    public bool GetShwoHeroPicOpen() => getShwoHeroPic() == On;

    /// <summary>The team skill that was taken last, from 1; 0 is none.</summary>
    public int GetBattleChooseSkillIndex() => Preferences.GetInt(BATTLECHOOSESKILL);
    public void SaveBattleChooseSkillIndex(int index) => Preferences.SetInt(BATTLECHOOSESKILL, index);

    /// <summary>It is taken again after a while.</summary>
    public bool GetBattleChooseSkillAutoOpen() => Preferences.GetInt(BATTLECHOOSESKILLAUTO) == On;
    public void SaveBattleChooseSkillAuto(int value) => Preferences.SetInt(BATTLECHOOSESKILLAUTO, value);
}
