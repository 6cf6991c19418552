namespace Client;

/// <summary>The number of rounds until a monster casts its skill. The number jumps when it changes, and glows when the skill comes next.</summary>
sealed class SkillCountdown(QorPlayAnimtion motion, UILabel label)
{
    const string Ready = "cooltime_shifang", Waiting = "cooltime_idle";

    public void Show(BattleBaseController monster, bool isfirst)
    {
        label.Text = $"{monster.GetMonsterLeftSkillCd()}";
        if (isfirst) ShowReadiness(monster);
        else if (monster.GetIsMonsterCanCastSkill()) Glow();
        else motion.PlayAndReset("cooltime_huihejieshu", () => motion.PlayAndReset("cooltime_huihejieshu2", () => ShowReadiness(monster)));
    }

    public void Glow() => motion.PlayAndReset(Ready);

    void ShowReadiness(BattleBaseController monster) => motion.PlayAndReset(monster.GetIsMonsterShowSkillTip() ? Ready : Waiting);
}
