namespace Client;

/// <summary>
/// Shows the number of rounds until a monster casts its skill. The number is animated when it changes, and glows when the monster is about to cast
/// the skill.
/// </summary>
sealed class SkillCountdown(QorPlayAnimtion motion, UILabel label)
{
    const string ReadyAnimation = "cooltime_shifang", WaitingAnimation = "cooltime_idle";

    public void Show(BattleBaseController monster, bool isfirst)
    {
        label.Text = $"{monster.GetMonsterLeftSkillCd()}";
        if (isfirst) ShowReadiness(monster);
        else if (monster.GetIsMonsterCanCastSkill()) Glow();
        else motion.PlayAndReset("cooltime_huihejieshu", () => motion.PlayAndReset("cooltime_huihejieshu2", () => ShowReadiness(monster)));
    }

    public void Glow() => motion.PlayAndReset(ReadyAnimation);

    void ShowReadiness(BattleBaseController monster) => motion.PlayAndReset(monster.GetIsMonsterShowSkillTip() ? ReadyAnimation : WaitingAnimation);
}
